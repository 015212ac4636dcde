import { formatDate } from '../../extension/ex_date'
import type { BaseUserInfo } from '../../model/me/base_user_info'
import type { MeModel } from '../../model/me/me_model'
import { AsyncStateObject } from '../../state/state_object'
import { Logger } from '../../utils/logger/logger'
import { SpUtil } from '../../utils/sp_util'
import { tr } from '../../utils/translate'
import { showCenterToast } from '../../widgets/vomo_toast'
import { account, type NewProfile, type Profile } from '../api/user/account'
import { authenticationTokenProvider, authenticationUIDProvider, onSignIn } from './authentication_state'

/** The signed-in user. After a logout it stays until the next sign-in. */
export class MyUserInfo extends AsyncStateObject<MeModel> {
  #latest: Promise<MeModel> | undefined

  build(): Promise<MeModel> {
    const uid = authenticationUIDProvider()
    this.onDispose(onSignIn(() => this.forget()))
    if (!uid.value || !authenticationTokenProvider().value)
      Logger.user('auto_login_failed', `MyUserInfo.build missing uid or token: uid=${uid.value}`)
    return this.#load()
  }

  /** Loads the user anew, after something about them has changed. When that fails, nothing changes. */
  async syncMyUserInfo(): Promise<void> {
    try {
      this.value = await this.#load()
    } catch (error) {
      Logger.network('api_request_failed', 'syncMyUserInfo error', error)
    }
  }

  async completeUser(profile: NewProfile): Promise<BaseUserInfo | null> {
    const user = await account.postCompleteUser(profile)
    if (user) await this.syncMyUserInfo()
    return user
  }

  /** Whether the profile was changed. The date of birth is in milliseconds. */
  async modifyUser({ birth, ...profile }: Omit<Profile, 'birth'> & { birth: number }): Promise<boolean> {
    if (!(await account.modifyUser({ ...profile, birth: formatDate(new Date(birth), 'yyyy-MM-dd') }))) return false
    showCenterToast(tr('Successful'))
    await this.syncMyUserInfo()
    return true
  }

  /** Whoever waits for an older answer gets the newest one. */
  async #load(): Promise<MeModel> {
    const request = (this.#latest = account.getMyUserInfo())
    const user = await request
    if (request !== this.#latest) return this.#latest
    void SpUtil.setString('last_login_user_object', JSON.stringify(user))
    return user
  }
}
export const myUserInfoProvider = MyUserInfo.provider('myUserInfoProvider', { keepAlive: true })
