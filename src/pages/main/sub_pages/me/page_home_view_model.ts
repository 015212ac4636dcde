import type { UserPageHomeInfoModel } from '../../../../model/me/me_model'
import { UserApi } from '../../../../services/api/user_api'
import { myUserInfoProvider } from '../../../../services/state_manager/my_user_info'
import { AsyncStateObject } from '../../../../state/state_object'

/** What the homepage of a user shows. It follows what the signed-in user changes about themselves. */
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
    return UserApi.getUserPageHome(this.uid)
  }
}
export const pageHomeViewModelProvider = PageHomeViewModel.provider('pageHomeViewModelProvider')
