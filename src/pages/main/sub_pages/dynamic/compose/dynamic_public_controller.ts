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
  /** Visibility of the post: 1 for everybody, 0 for the author and the mentioned `friends` only. */
  readonly status: number
  /** Users whom the post mentions, in the order in which they were chosen. */
  readonly friends: readonly BaseUserInfo[]
}

/** Visibility of the post that the user is about to publish, and the users whom it mentions. */
export class DynamicPublicController extends StateObject<VomoDynamicPublicData> {
  build(): VomoDynamicPublicData {
    return { status: 1, friends: [] }
  }

  switchStatus(): void {
    this.state = { ...this.state, status: this.state.status === 1 ? 0 : 1 }
  }

  /**
   * Publishes a post, and returns whether that was done. `invitationId` is the id of the post that it replies to, or 0
   * if it isn't a reply.
   */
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

  /**
   * Adds a user to those whom the new post mentions, unless they are there already. Rejects if their profile can't be
   * loaded.
   */
  async addFriend(uid: number): Promise<void> {
    const { userBaseInfo: friend } = await this.keepAliveDuring(account.getUser(uid))
    if (!this.state.friends.some((other) => other.uid === uid))
      this.state = { ...this.state, friends: [...this.state.friends, friend] }
  }
}
export const dynamicPublicControllerProvider = DynamicPublicController.provider('dynamicPublicControllerProvider')

/**
 * Returns the result of `sending`, a request that publishes a post. If its response was lost, this looks for the
 * uploaded `material` in the author's posts (`own`), and rejects if it isn't there.
 */
export const isPosted = (
  sending: Promise<boolean>,
  material: string,
  own: () => Promise<DynamicListModel | null>,
): Promise<boolean> =>
  confirmOutcome(sending, async () => {
    // Each upload has its own address, so the address identifies the post.
    return !!material && !!(await own())?.list?.some((moment) => moment.material === material)
  })
