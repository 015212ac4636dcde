import type { InviteDetailModel, InviteInfo } from '#/model/me/invite'
import { CommonApi } from '#/services/api/common_api'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/**
 * List of the friends whom the user has invited, with a record about each. It only has friends whose user number
 * contains `searchKey`; if that is empty, it has all of them.
 */
abstract class InviteRecords extends PagingController<InviteInfo> {
  /**
   * Number of all friends that match the search key, also on pages that aren't loaded yet. Undefined until the first
   * page has loaded.
   */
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
