import type { DynamicDetailModel } from '#/model/dynamic/dynamic_detail'
import { confirmOutcome } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { isMe } from '#/services/state_manager/authentication_state'
import { lastFollowChange } from '#/services/state_manager/people/follow'
import { AsyncStateObject } from '#/state/state_object'

interface Commented {
  readonly commentResps?:
    | readonly { readonly comment: string | null; readonly userBaseInfoDTO: { readonly uid: number } | null }[]
    | null
    | undefined
}
/**
 * Counts the signed-in user's comments with this text on a post. If the response to a new comment was lost, a higher
 * count than before proves that it was published.
 */
export const ownComments = (moment: Commented | undefined, content: string): number =>
  moment?.commentResps?.filter(({ comment, userBaseInfoDTO: user }) => comment === content && isMe(user?.uid)).length ??
  0

type Answer = Parameters<typeof DynamicApi.invitationReply>[1]

/** A post with its comments and replies. Loading it also counts as a view of the post. */
export class VomoDynamicDetailController extends AsyncStateObject<DynamicDetailModel> {
  constructor(readonly id: number) {
    super()
  }

  build(): Promise<DynamicDetailModel> {
    void DynamicApi.invitationUserBrowse(this.id).catch(() => {})
    this.onDispose(lastFollowChange.listen((news) => void (news?.uid === this.value?.uid && this.sync())))
    return DynamicApi.invitationDetail(this.id)
  }

  /** Reloads the post. The old version stays until the response arrives, and also if the request fails. */
  async sync(): Promise<void> {
    const { version } = this
    const moment = await this.keepAliveDuring(DynamicApi.invitationDetail(this.id))
    if (version === this.version) this.value = moment
  }

  /**
   * Publishes a comment, and returns whether that was done. If the response was lost, this reloads the post to find
   * out.
   */
  invitationComment(content: string): Promise<boolean> {
    const before = ownComments(this.value, content)
    return confirmOutcome(this.#change(DynamicApi.invitationComment(this.id, content)), async () => {
      await this.sync()
      return ownComments(this.value, content) > before
    })
  }

  /**
   * Publishes a new post as a reply to this one. If the response was lost, `isPosted` finds out whether it was
   * published.
   */
  invitationReply(answer: Answer, isPosted: (sending: Promise<boolean>) => Promise<boolean>): Promise<boolean> {
    return this.#change(isPosted(DynamicApi.invitationReply(this.id, answer)))
  }

  invitationIsLike(isLike: boolean): Promise<boolean> {
    return this.#change(DynamicApi.invitationIsLike(this.id, isLike))
  }

  async #change(change: Promise<boolean>): Promise<boolean> {
    const isDone = await this.keepAliveDuring(change)
    if (isDone) await this.sync().catch(() => {})
    return isDone
  }
}
export const vomoDynamicDetailControllerProvider = VomoDynamicDetailController.provider(
  'vomoDynamicDetailControllerProvider',
)
