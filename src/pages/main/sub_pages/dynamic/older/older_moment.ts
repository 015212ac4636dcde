import { DynamicCommentRespsBeanModel, type DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { ownComments } from '#/pages/main/sub_pages/dynamic/detail/vomo_dynamic_detail_controller'
import { lastMomentChange } from '#/pages/main/sub_pages/dynamic/moments'
import { confirmOutcome } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'
import { serverNow } from '#/utils/server_clock'

/**
 * The post on `VomoDynamicDetailPage`, usually an activity. It uses older endpoints than `VomoDynamicDetailController`.
 */
export class OlderMoment extends AsyncStateObject<DynamicListBeanModel> {
  constructor(readonly id: number) {
    super()
  }

  build(): Promise<DynamicListBeanModel> {
    return DynamicApi.invitationDetail2(this.id)
  }

  /**
   * Publishes a comment and shows it above the others. If the response was lost, this reloads the post to find out
   * whether the comment was published.
   */
  comment(comment: string): Promise<boolean> {
    const before = ownComments(this.value, comment)
    return confirmOutcome(this.#comment(comment), async () => {
      this.invalidate()
      return ownComments(await this.future, comment) > before
    })
  }

  async #comment(comment: string): Promise<boolean> {
    if (!(await this.keepAliveDuring(DynamicApi.invitationComment2(this.id, comment)))) return false
    const me = myUserInfoProvider().value?.userBaseInfo
    if (me) {
      const own = { userBaseInfoDTO: me, comment, type: 1, time: new Date(serverNow()).toISOString() }
      const first = new DynamicCommentRespsBeanModel(own)
      this.patch((moment) => moment.copyWith({ commentResps: [first, ...(moment.commentResps ?? [])] }))
    }
    return true
  }

  async toggleLike(): Promise<void> {
    const isCollect = !this.value?.isCollect
    if (!(await this.keepAliveDuring(DynamicApi.invitationCollect2(this.id, isCollect)))) return
    this.patch((moment) => moment.copyWith({ isCollect }))
    lastMomentChange.state = (moment) => (moment.id === this.id ? moment.copyWith({ isCollect }) : moment)
  }
}
export const olderMomentProvider = OlderMoment.provider('olderMomentProvider')
