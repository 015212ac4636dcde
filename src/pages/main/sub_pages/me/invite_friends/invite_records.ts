import type { InviteDetailModel, InviteInfo } from '#/model/me/invite'
import { CommonApi } from '#/services/api/common_api'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** What is recorded of those whom the user has invited. The search key is a part of their numbers, or empty for all. */
abstract class InviteRecords extends PagingController<InviteInfo> {
  /** How many there are on the server, once that is known. */
  total: number | undefined

  constructor(readonly searchKey: string) {
    super()
  }

  protected abstract ask(page: number, searchKey: string): Promise<InviteDetailModel | null>

  idOf({ invitedUserNo }: InviteInfo): number {
    return invitedUserNo
  }

  protected async load(page: number): Promise<Page<InviteInfo>> {
    const records = await this.ask(page, this.searchKey)
    this.total = records?.total ?? 0
    return records ?? []
  }
}

/** Who they are, and how active. */
export class InviteFriendsDetails extends InviteRecords {
  protected ask(page: number, searchKey: string) {
    return CommonApi.getInviteRecord(page, searchKey || undefined)
  }
}
export const inviteFriendsDetailsProvider = InviteFriendsDetails.provider('inviteFriendsDetailsProvider')

/** What the user has earned by them. */
export class InviteIncomeRecord extends InviteRecords {
  protected ask(page: number, searchKey: string) {
    return CommonApi.getInviteIncomeRecord(page, searchKey)
  }
}
export const inviteIncomeRecordProvider = InviteIncomeRecord.provider('inviteIncomeRecordProvider')
