import { type LoginResponse, LoginType } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { LoginPageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { client } from '#/services/api/common/client'
import type { Account } from '#/services/api/login_api'
import { account } from '#/services/api/user/account'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { CryptUtil } from '#/utils/crypt_util'
import { Logger } from '#/utils/logger/logger'
import { refusalMessage, showFailure } from '#/utils/report_failure'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { retryImport, wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'
import {
  authenticationIsLoginProvider,
  authenticationTokenProvider,
  authenticationUIDProvider,
} from './authentication_state'
import { loadMe, tryAutoLogin } from './auto_login'
import { deviceDataProvider } from './device_data'

/** Signs users in and out. */
export const AuthenticationController = {
  tryAutoLogin,

  async loginWithPassword(areaCode: string, phone: string, password: string): Promise<void> {
    const passwd = await CryptUtil.encrypt(password)
    const account = { code: phone, loginType: LoginType.password, areaCode, passwd }
    const response = await AuthenticationController.signIn(account, tr('Setup failure'))
    if (response?.userBaseInfo.userStatus === VomoLoginStatus.incompleteInformation) {
      const country = await ask(client.getDefaultCountry())
      void router.push(PerfectInfoPageRoute({ countryISOCode: country?.isoCode ?? 'SA' }))
    } else if (response) router.go(MainPageRoute())
  },

  /**
   * Signs the user in by any kind of account. Returns undefined if that fails, which a toast explains, or if the user
   * cancels it.
   */
  async signIn(account: Account, failure?: string): Promise<LoginResponse | undefined> {
    const { LoginApi } = await retryImport(() => import('#/services/api/login_api'))
    const response = await ask(LoginApi.login(account), failure)
    if (response) await AuthenticationController.enter(response)
    return response
  },

  /**
   * Stores the new login and loads the user's data. Also resolves if loading the data fails: the home page loads it
   * again.
   */
  async enter({ uid, token }: LoginResponse): Promise<void> {
    await currentSignOut // otherwise its last step would delete the new login
    await authenticationTokenProvider().set(token)
    await authenticationUIDProvider().set(uid)
    void SpUtil.setBool('is_register_success', false)
    const first = Promise.allSettled([loadMe(), deviceDataProvider().getClientInitData()])
    await overlay.loadingWhile(first, undefined, 'action').catch(() => {})
  },

  /** Signs out and opens the login page, even if the server can't be reached. */
  logout: (): Promise<void> => signOut(account.logout, 'logout'),

  /**
   * Requests the deletion of the account and signs out. If the server refuses, a toast says why, and the user is signed
   * out as well. After a success, the user's data on this phone is deleted, too.
   */
  async logoff(): Promise<void> {
    const uid = authenticationUIDProvider().value ?? 0
    let isDeleted = false
    const tellServer = async () => {
      await account.logoff().catch((error) => {
        // During a sign-out, the API client shows no refusals. The user must see this one.
        const refusal = refusalMessage(error)
        if (refusal) showCenterToast(refusal)
        else showFailure(error)
        throw error
      })
      isDeleted = true
      showCenterToast(
        tr(
          'Your account cancellation application has been submitted successfully! We will complete the review within 7 working days.',
        ),
      )
    }
    await signOut(tellServer, 'logoff', 'mandatory')
    if (isDeleted) await deleteUserData(uid)
  },
}

let currentSignOut: Promise<void> | undefined
/**
 * Signs out and opens the login page. If a sign-out is running already, returns its promise. The stored login is
 * deleted first, so that the user is signed out even if the application ends before the server responds.
 */
function signOut(
  tellServer: () => Promise<void>,
  name: string,
  what: 'action' | 'mandatory' = 'action',
): Promise<void> {
  authenticationIsLoginProvider().state = false
  void forgetLogin()
  const left = roomManagerProvider().leaveRoom() // before the logout, since the server requires a login for it
  currentSignOut ??= overlay
    .loadingWhile(Promise.race([left, wait(2000)]).then(tellServer), undefined, what)
    .catch((error) => Logger.user(`${name}_failed`, `AuthenticationController ${name} error`, error))
    .then(clearLogin)
    .finally(() => {
      currentSignOut = undefined
      router.go(LoginPageRoute())
    })
  return currentSignOut
}

/** Names of the preferences that are deleted at sign-out. They show who was signed in, and what that user has done. */
const personalPreferences =
  /^(last_login_(uid|user_object)|identity|per_room_id|splash_route_url|search_history|untold_language|self_setting_room_.*|drafts_.*)$/

/**
 * Deletes the stored login and the `personalPreferences`. Messages and the user's settings are kept for their next
 * sign-in: the chat service keeps messages only for some days, so they couldn't be loaded again.
 */
const forgetLogin = () => Promise.all([SpUtil.removeAll(personalPreferences), authenticationTokenProvider().unstore()])

async function clearLogin(): Promise<void> {
  await Promise.all([authenticationUIDProvider().clean(), authenticationTokenProvider().clean(), forgetLogin()])
}

/** Deletes everything that is stored on this phone under the id of a user who has deleted their account. */
async function deleteUserData(uid: number): Promise<void> {
  const names = new RegExp(`_${uid}(_|$)`)
  await SpUtil.removeAll(names)
  const { StorageUtil } = await retryImport(() => import('#/services/cache_manager/vomo_storage_util'))
  await StorageUtil.removeAll(names).catch(() => {}) // if the storage can't be opened, it contains nothing
  const { im } = await retryImport(() => import('#/services/im/im'))
  await im.forget(`${uid}`)
}
