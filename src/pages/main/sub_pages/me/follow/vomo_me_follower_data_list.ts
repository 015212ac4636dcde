import type { BaseUserInfo } from '#/model/me/base_user_info'
import { UserApi } from '#/services/api/user_api'
import { isFollowed, lastFollowChange } from '#/services/state_manager/people/follow'
import { type Page, PagingController } from '#/widgets/list_view/paging_controller'

/** Users whom the signed-in user follows, or their followers if `isFollowing` is false. */
export class VomoMeFollowerDataList extends PagingController<BaseUserInfo> {
  constructor(readonly isFollowing: boolean) {
    super()
  }

  override build() {
    this.onDispose(lastFollowChange.listen((news) => news && this.#updateRelation(news.uid, news.relation)))
    return super.build()
  }

  idOf({ uid }: BaseUserInfo): number {
    return uid
  }

  protected async load(page: number): Promise<Page<BaseUserInfo>> {
    return (await (this.isFollowing ? UserApi.userFollowingList : UserApi.userFollowersList)(page)) ?? []
  }

  #updateRelation(uid: number, followRelation: BaseUserInfo['followRelation']): void {
    const isListed = this.items.some((user) => user.uid === uid)
    if (this.isFollowing && !isFollowed({ followRelation })) this.drop(uid)
    else if (isListed)
      this.edit((users) => users.map((user) => (user.uid === uid ? user.copyWith({ followRelation }) : user)))
    else if (this.isFollowing) this.invalidate()
  }
}
export const vomoMeFollowerDataListProvider = VomoMeFollowerDataList.provider('vomoMeFollowerDataListProvider')
