import type { MeModel } from '../../model/me/me_model'
import { AsyncStateObject } from '../../state/state_object'
import { UserApi } from '../api/user_api'

/** The signed-in user. */
export class MyUserInfo extends AsyncStateObject<MeModel> {
  build(): Promise<MeModel> {
    return UserApi.getMyUserInfo()
  }

  async syncMyUserInfo(): Promise<void> {
    this.value = await UserApi.getMyUserInfo()
  }
}
export const myUserInfoProvider = MyUserInfo.provider('myUserInfoProvider', { keepAlive: true })
