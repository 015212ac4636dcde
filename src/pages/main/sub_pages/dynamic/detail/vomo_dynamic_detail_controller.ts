import type { CommentResp, DynamicDetailModel } from '#/model/dynamic/dynamic_detail'
import { DynamicApi } from '#/services/api/dynamic_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { followNews } from '#/services/state_manager/people/follow'
import { AsyncStateObject } from '#/state/state_object'

type Answer = Parameters<typeof DynamicApi.invitationReply>[1]

/** A moment with all that belongs to it. */
export class VomoDynamicDetailController extends AsyncStateObject<DynamicDetailModel> {
  constructor(readonly id: number) {
    super()
  }

  build(): Promise<DynamicDetailModel> {
    void DynamicApi.invitationUserBrowse(this.id).catch(() => {})
    this.onDispose(followNews.listen((news) => void (news?.uid === this.value?.uid && this.sync())))
    return DynamicApi.invitationDetail(this.id)
  }

  /** Loads it anew. What is there stays until then. */
  async sync(): Promise<void> {
    const { version } = this
    const moment = await this.hold(DynamicApi.invitationDetail(this.id))
    if (version === this.version) this.value = moment
  }

  /** Whether the server has taken the comment, even if its answer got lost. */
  async invitationComment(content: string): Promise<boolean> {
    const before = this.#ownComments(content)
    try {
      return await this.#change(DynamicApi.invitationComment(this.id, content))
    } catch (error) {
      await this.sync().catch(() => {})
      if (this.#ownComments(content) > before) return true
      throw error
    }
  }

  #ownComments(content: string): number {
    const me = authenticationUIDProvider().value
    const isOwn = ({ comment, userBaseInfoDTO: user }: CommentResp) => comment === content && user?.uid === me
    return this.value?.commentResps?.filter(isOwn).length ?? 0
  }

  /** Answers with a moment of one's own. */
  invitationReply(answer: Answer): Promise<boolean> {
    return this.#change(DynamicApi.invitationReply(this.id, answer))
  }

  invitationIsLike(isLike: boolean): Promise<boolean> {
    return this.#change(DynamicApi.invitationIsLike(this.id, isLike))
  }

  async #change(change: Promise<boolean>): Promise<boolean> {
    const isDone = await this.hold(change)
    if (isDone) await this.sync().catch(() => {})
    return isDone
  }
}
export const vomoDynamicDetailControllerProvider = VomoDynamicDetailController.provider(
  'vomoDynamicDetailControllerProvider',
)
