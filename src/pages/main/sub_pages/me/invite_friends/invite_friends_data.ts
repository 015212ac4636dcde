import { inMilliseconds } from '#/extension/ex_date'
import type { InviteModel, InviteUserModel } from '#/model/me/invite'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** The user's invite code and link, and the number of friends who have used them. */
export class InviteFriendsData extends AsyncStateObject<InviteModel | null> {
  build(): Promise<InviteModel | null> {
    return CommonApi.getInviteInfo()
  }

  /**
   * Reloads the data, and returns true if the user can't enter a friend's invite code any more. If they have just tried
   * to, this means that the code was accepted, since only one is.
   */
  async isBound(): Promise<boolean> {
    this.invalidate()
    const invitation = await this.keepAliveDuring(this.future)
    return !!invitation && !invitation.secondInvitationEndTime
  }

  /**
   * Time until which the user can enter a friend's code, in milliseconds since the epoch. 0 if they can't enter one.
   */
  get bindingEnd(): number {
    return inMilliseconds(this.value?.secondInvitationEndTime ?? 0)
  }
}
export const inviteFriendsDataProvider = InviteFriendsData.provider('inviteFriendsDataProvider')

/** Friends whom the user has invited. */
export class InviteFriendsUserData extends PagingController<InviteUserModel> {
  idOf({ uid }: InviteUserModel): number {
    return uid
  }

  /**
   * Loads a page of friends. The server doesn't say whether there are more, so `hasMore` is always true, and the list
   * ends with the first empty page.
   */
  protected async load(page: number): Promise<Page<InviteUserModel>> {
    return { list: await CommonApi.getMyInviteList(page), hasMore: true }
  }
}
export const inviteFriendsUserDataProvider = InviteFriendsUserData.provider('inviteFriendsUserDataProvider')
