import type { InviteDetailModel, InviteInfo } from '#/model/me/invite'
import { CommonApi } from '#/services/api/common_api'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/**
 * Records about the friends whom the user has invited. The search key is a part of a friend's user number, or empty for
 * all.
 */
abstract class InviteRecords extends PagingController<InviteInfo> {
  /** Number of all records on the server. Undefined until the first page has loaded. */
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

/** Records with the name and the activity of each friend. */
export class InviteFriendsDetails extends InviteRecords {
  protected ask(page: number, searchKey: string) {
    return CommonApi.getInviteRecord(page, searchKey || undefined)
  }
}
export const inviteFriendsDetailsProvider = InviteFriendsDetails.provider('inviteFriendsDetailsProvider')

/** Records with the money that the user has earned through each friend. */
export class InviteIncomeRecord extends InviteRecords {
  protected ask(page: number, searchKey: string) {
    return CommonApi.getInviteIncomeRecord(page, searchKey)
  }
}
export const inviteIncomeRecordProvider = InviteIncomeRecord.provider('inviteIncomeRecordProvider')
