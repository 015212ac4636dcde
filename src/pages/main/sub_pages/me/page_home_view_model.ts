import { BaseUserInfo } from '#/model/me/base_user_info'
import { UserPageHomeInfoModel } from '#/model/me/me_model'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { lastFollowChange } from '#/services/state_manager/people/follow'
import { AsyncStateObject } from '#/state/state_object'

/**
 * Data of a user's profile page. Updates when the signed-in user edits their own profile, and when they follow or
 * unfollow this user.
 */
export class PageHomeViewModel extends AsyncStateObject<UserPageHomeInfoModel | null> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<UserPageHomeInfoModel | null> {
    this.onDispose(
      myUserInfoProvider().listen(({ value }) => {
        if (value?.userBaseInfo.uid === this.uid) this.invalidate()
      }),
    )
    this.onDispose(
      lastFollowChange.listen((news) => {
        if (news?.uid !== this.uid) return
        this.#updateRelation(news.relation)
        this.invalidate() // loads the new number of followers
      }),
    )
    return UserApi.getUserPageHome(this.uid)
  }

  /**
   * The profile. Until it has loaded, this has only the name and avatar from the cache, or no user if they aren't
   * cached.
   */
  get preview(): UserPageHomeInfoModel {
    return this.value ?? new UserPageHomeInfoModel({ userBaseInfo: BaseUserInfo.cached(this.uid) ?? null })
  }

  #updateRelation(followRelation: BaseUserInfo['followRelation']): void {
    this.patch((page) =>
      page?.userBaseInfo ? page.copyWith({ userBaseInfo: page.userBaseInfo.copyWith({ followRelation }) }) : page,
    )
  }
}
export const pageHomeViewModelProvider = PageHomeViewModel.provider('pageHomeViewModelProvider')
