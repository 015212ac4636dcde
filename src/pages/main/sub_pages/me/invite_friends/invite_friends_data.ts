import { inMilliseconds } from '#/extension/ex_date'
import type { InviteModel, InviteUserModel } from '#/model/me/invite'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** The user's own code and link, and how many friends have come by them. */
export class InviteFriendsData extends AsyncStateObject<InviteModel | null> {
  build(): Promise<InviteModel | null> {
    return CommonApi.getInviteInfo()
  }

  /** Asks whether somebody counts as the user's inviter: no other code is taken then. */
  async isBound(): Promise<boolean> {
    this.invalidate()
    const invitation = await this.keepAliveDuring(this.future)
    return !!invitation && !invitation.secondInvitationEndTime
  }

  /** Until when the user may still name who has invited him, in milliseconds. */
  get bindingEnd(): number {
    return inMilliseconds(this.value?.secondInvitationEndTime ?? 0)
  }
}
export const inviteFriendsDataProvider = InviteFriendsData.provider('inviteFriendsDataProvider')

/** Who has come by an invitation of the user. */
export class InviteFriendsUserData extends PagingController<InviteUserModel> {
  idOf({ uid }: InviteUserModel): number {
    return uid
  }

  /** The last page is an empty one. */
  protected async load(page: number): Promise<Page<InviteUserModel>> {
    return { list: await CommonApi.getMyInviteList(page), hasMore: true }
  }
}
export const inviteFriendsUserDataProvider = InviteFriendsUserData.provider('inviteFriendsUserDataProvider')
