import { LoginType } from '../../model/login/login'
import { VomoLoginStatus } from '../../model/me/base_user_info'
import { overlay } from '../../overlay/overlay'
import { router } from '../../router/app_router'
import { LoginPageRoute, MainPageRoute, PerfectInfoPageRoute } from '../../router/routes'
import { CryptUtil } from '../../utils/crypt_util'
import { Logger } from '../../utils/logger/logger'
import { SpUtil } from '../../utils/sp_util'
import { tr } from '../../utils/translate'
import { showCenterToast } from '../../widgets/vomo_toast'
import { CommonApi } from '../api/common_api'
import { LoginApi } from '../api/login_api'
import { UserApi } from '../api/user_api'
import {
  authenticationIsLoginProvider,
  authenticationTokenProvider,
  authenticationUIDProvider,
} from './authentication_state'
import { myUserInfoProvider } from './my_user_info'

export type TryLoginStatus = 'ok' | 'perfectInfo' | 'needLogin'

/** Begins and ends a sign-in. */
export const AuthenticationController = {
  /** Takes up the login of the last run. */
  async tryAutoLogin(): Promise<TryLoginStatus> {
    if (!authenticationUIDProvider().value || !authenticationTokenProvider().value) return 'needLogin'
    try {
      const { userStatus } = (await myUserInfoProvider().future).userBaseInfo
      if (userStatus === VomoLoginStatus.normal) return 'ok'
      return userStatus === VomoLoginStatus.incompleteInformation ? 'perfectInfo' : 'needLogin'
    } catch (error) {
      Logger.user('auto_login_failed', 'tryAutoLogin error', error)
      return 'needLogin'
    }
  },

  loginWithPassword(areaCode: string, phone: string, password: string): Promise<void> {
    return overlay.loadingWhile(signIn(areaCode, phone, password), tr('Loading...')).catch((error) => {
      showCenterToast(tr('Setup failure'))
      Logger.user('login_password_failed', 'loginWithPassword error', error)
    })
  },

  /** Ends on the login page, even when the server can't be told. */
  async logout(): Promise<void> {
    await UserApi.logout().catch((error) =>
      Logger.user('logout_failed', 'AuthenticationController logout error', error),
    )
    await clean()
    router.go(LoginPageRoute())
  },
}

async function signIn(areaCode: string, phone: string, password: string): Promise<void> {
  const passwd = await CryptUtil.encrypt(password)
  const { uid, token, userBaseInfo } = await LoginApi.login({
    code: phone,
    loginType: LoginType.password,
    areaCode,
    passwd,
  })
  await authenticationUIDProvider().set(uid)
  await authenticationTokenProvider().set(token)
  const { isoCode } = await CommonApi.getDefaultCountry()
  await myUserInfoProvider().syncMyUserInfo()
  if (userBaseInfo.userStatus === VomoLoginStatus.incompleteInformation)
    void router.push(PerfectInfoPageRoute({ countryISOCode: isoCode }))
  else router.go(MainPageRoute())
}

async function clean(): Promise<void> {
  authenticationIsLoginProvider().value = false
  await Promise.all([
    authenticationUIDProvider().clean(),
    authenticationTokenProvider().clean(),
    SpUtil.removeKey('last_login_user_object'),
  ])
}
