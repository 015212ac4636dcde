import { type LoginResponse, LoginType } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { LoginPageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { client } from '#/services/api/common/client'
import { account } from '#/services/api/user/account'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { CryptUtil } from '#/utils/crypt_util'
import { Logger } from '#/utils/logger/logger'
import { reportFailure, tellFailure } from '#/utils/report_failure'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { fetched, wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import {
  authenticationIsLoginProvider,
  authenticationTokenProvider,
  authenticationUIDProvider,
} from './authentication_state'
import { deviceDataProvider } from './device_data'
import { myUserInfoProvider } from './my_user_info'

export type TryLoginStatus = 'ok' | 'perfectInfo' | 'needLogin'

/** Begins and ends a sign-in. */
export const AuthenticationController = {
  /** Takes up the login of the last run. Fails when the server can't be reached, and may be tried again then. */
  async tryAutoLogin(): Promise<TryLoginStatus> {
    const [uid, token] = await Promise.all([authenticationUIDProvider().future, authenticationTokenProvider().future])
    if (!uid || !token) return 'needLogin'
    const me = myUserInfoProvider()
    const loading = me.future.catch((error: Error) => {
      me.invalidate()
      return error
    })
    await deviceDataProvider().getClientInitData()
    const user = await loading
    if (user instanceof Error) {
      reportFailure('auto_login_failed', 'tryAutoLogin error', user)
      return 'needLogin'
    }
    const status = user.userBaseInfo.userStatus
    if (status === VomoLoginStatus.normal) return 'ok'
    return status === VomoLoginStatus.incompleteInformation ? 'perfectInfo' : 'needLogin'
  },

  loginWithPassword(areaCode: string, phone: string, password: string): Promise<void> {
    return overlay.loadingWhile(signIn(areaCode, phone, password), tr('Loading...')).catch((error) => {
      showCenterToast(tr('Setup failure'))
      Logger.user('login_password_failed', 'loginWithPassword error', error)
    })
  },

  /** Begins the sign-in that the server has granted, whichever way the user took. */
  async enter({ uid, token }: LoginResponse): Promise<void> {
    await authenticationTokenProvider().set(token)
    await authenticationUIDProvider().set(uid)
    void SpUtil.setBool('is_register_success', false)
    await Promise.all([deviceDataProvider().getClientInitData(), myUserInfoProvider().future])
  },

  /** Ends on the login page, even when the server can't be told. */
  logout: (): Promise<void> => leave(account.logout, 'logout'),

  /** Gives up the account for good. Who still has it afterwards is told. */
  async logoff(): Promise<void> {
    const uid = authenticationUIDProvider().value ?? 0
    let isDeleted = false
    const tellServer = async () => {
      await account.logoff().catch((error) => {
        tellFailure(error)
        throw error
      })
      isDeleted = true
      showCenterToast(
        tr(
          'Your account cancellation application has been submitted successfully! We will complete the review within 7 working days.',
        ),
      )
    }
    await leave(tellServer, 'logoff')
    if (isDeleted) await forget(uid)
  },
}

async function signIn(areaCode: string, phone: string, password: string): Promise<void> {
  const { LoginApi } = await import('#/services/api/login_api')
  const passwd = await CryptUtil.encrypt(password)
  const response = await LoginApi.login({ code: phone, loginType: LoginType.password, areaCode, passwd })
  await AuthenticationController.enter(response)
  if (response.userBaseInfo.userStatus === VomoLoginStatus.incompleteInformation) {
    const { isoCode } = await client.getDefaultCountry()
    void router.push(PerfectInfoPageRoute({ countryISOCode: isoCode }))
  } else router.go(MainPageRoute())
}

let leaving: Promise<void> | undefined
/** Signs out once, however many reasons for it come together. */
function leave(tellServer: () => Promise<void>, name: string): Promise<void> {
  authenticationIsLoginProvider().state = false
  const left = roomManagerProvider().leaveRoom() // which the server allows only to who is signed in
  leaving ??= overlay
    .loadingWhile(Promise.race([left, wait(2000)]).then(tellServer))
    .catch((error) => Logger.user(`${name}_failed`, `AuthenticationController ${name} error`, error))
    .then(clean)
    .finally(() => {
      leaving = undefined
      router.go(LoginPageRoute())
    })
  return leaving
}

/** Who has used the phone, and in which rooms. */
const personal = /^(last_login_user_object|identity|per_room_id|splash_route_url|search_history|self_setting_room_.*)$/

/** What a user has chosen, and his messages, stay under his id: the service forgets messages after some days. */
async function clean(): Promise<void> {
  await Promise.all([
    authenticationUIDProvider().clean(),
    authenticationTokenProvider().clean(),
    SpUtil.removeAll(personal),
  ])
}

/** Drops what stood under the id of a user who no longer exists. */
async function forget(uid: number): Promise<void> {
  const names = new RegExp(`_${uid}(_|$)`)
  await SpUtil.removeAll(names)
  const { StorageUtil } = await fetched(() => import('#/services/cache_manager/vomo_storage_util'))
  await StorageUtil.removeAll(names).catch(() => {}) // without a store there is nothing
  const { im } = await fetched(() => import('#/services/im/im'))
  await im.forget(`${uid}`)
}
