import { VomoLoginStatus } from '#/model/me/base_user_info'
import type { MeModel } from '#/model/me/me_model'
import { HttpError } from '#/services/http/http_client'
import { isBusy } from '#/services/http/reply_code'
import { reportFailure } from '#/utils/report_failure'
import { authenticationTokenProvider, authenticationUIDProvider } from './authentication_state'
import { deviceDataProvider } from './device_data'
import { myUserInfoProvider } from './my_user_info'

type TryLoginStatus = 'ok' | 'perfectInfo' | 'needLogin'

/**
 * Restores the login of the last run. Returns "needLogin" if there is none or the server refuses it, and "perfectInfo"
 * if the user must complete their profile. Rejects if the server can't be reached or is busy: call it again later then.
 */
export async function tryAutoLogin(): Promise<TryLoginStatus> {
  const [uid, token] = await Promise.all([authenticationUIDProvider().future, authenticationTokenProvider().future])
  if (!uid || !token) return 'needLogin'
  const [user] = await Promise.all([loadMe().catch(undefinedIfRefused), deviceDataProvider().getClientInitData()])
  const status = user?.userBaseInfo.userStatus
  if (status === VomoLoginStatus.normal) return 'ok'
  return status === VomoLoginStatus.incompleteInformation ? 'perfectInfo' : 'needLogin'
}

/**
 * Returns the profile of the signed-in user as soon as it has loaded. Rejects if that fails; the next call tries again.
 */
export function loadMe(): Promise<MeModel> {
  const me = myUserInfoProvider()
  return me.future.catch((error) => {
    me.invalidate()
    throw error
  })
}

/**
 * Returns undefined after an error that a retry can't solve, so that the user must sign in. Throws temporary errors
 * again.
 */
function undefinedIfRefused(error: unknown): undefined {
  if (error instanceof HttpError && (error.isTemporary || isBusy(error.code))) throw error
  reportFailure('auto_login_failed', 'tryAutoLogin error', error)
}
