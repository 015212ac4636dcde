import type { DynamicListModel } from '#/model/dynamic/dynamic_list'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { vomoDynamicDetailControllerProvider } from '#/pages/main/sub_pages/dynamic/detail/vomo_dynamic_detail_controller'
import { confirmOutcome } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { account } from '#/services/api/user/account'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'

type Post = Parameters<typeof DynamicApi.invitationSend>[0]

interface VomoDynamicPublicData {
  /** Visibility: 1 for everybody, 0 for the chosen `friends` only. */
  readonly status: number
  /** Friends whom the moment is addressed to, in the order in which they were chosen. */
  readonly friends: readonly BaseUserInfo[]
}

/** Visibility and addressees of the moment that the user is about to post. */
export class DynamicPublicController extends StateObject<VomoDynamicPublicData> {
  build(): VomoDynamicPublicData {
    return { status: 1, friends: [] }
  }

  switchStatus(): void {
    this.state = { ...this.state, status: this.state.status === 1 ? 0 : 1 }
  }

  /** Posts a moment. With an `invitationId`, it becomes a reply to that moment. */
  dynamicPublic(post: Post, invitationId: number): Promise<boolean> {
    const targetUid = authenticationUIDProvider().value ?? 0
    const own = () => DynamicApi.invitationGetList({ pageNum: 1, pageSize: 20, targetUid, status: 0 })
    const posted = (sending: Promise<boolean>) => isPosted(sending, post.material, own)
    return this.keepAliveDuring(
      invitationId
        ? vomoDynamicDetailControllerProvider(invitationId).invitationReply(post, posted)
        : posted(DynamicApi.invitationSend(post)),
    )
  }

  /** Adds a friend to the addressees, unless they are there already. */
  async addFriend(uid: number): Promise<void> {
    const { userBaseInfo: friend } = await this.keepAliveDuring(account.getUser(uid))
    if (!this.state.friends.some((other) => other.uid === uid))
      this.state = { ...this.state, friends: [...this.state.friends, friend] }
  }
}
export const dynamicPublicControllerProvider = DynamicPublicController.provider('dynamicPublicControllerProvider')

/**
 * Returns whether a moment was posted. If the response was lost, this looks for the moment in the author's list
 * (`own`).
 */
export const isPosted = (
  sending: Promise<boolean>,
  material: string,
  own: () => Promise<DynamicListModel | null>,
): Promise<boolean> =>
  confirmOutcome(sending, async () => {
    // Each upload has its own address, so the address identifies the moment.
    return !!material && !!(await own())?.list?.some((moment) => moment.material === material)
  })
