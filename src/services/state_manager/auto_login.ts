import { VomoLoginStatus } from '#/model/me/base_user_info'
import type { MeModel } from '#/model/me/me_model'
import { HttpError } from '#/services/http/http_client'
import { reportFailure } from '#/utils/report_failure'
import { authenticationTokenProvider, authenticationUIDProvider } from './authentication_state'
import { deviceDataProvider } from './device_data'
import { myUserInfoProvider } from './my_user_info'

type TryLoginStatus = 'ok' | 'perfectInfo' | 'needLogin'

/** Takes up the login of the last run. Fails when the server can't be reached, and may be tried again then. */
export async function tryAutoLogin(): Promise<TryLoginStatus> {
  const [uid, token] = await Promise.all([authenticationUIDProvider().future, authenticationTokenProvider().future])
  if (!uid || !token) return 'needLogin'
  const [user] = await Promise.all([loadMe().catch(undefinedIfRefused), deviceDataProvider().getClientInitData()])
  const status = user?.userBaseInfo.userStatus
  if (status === VomoLoginStatus.normal) return 'ok'
  return status === VomoLoginStatus.incompleteInformation ? 'perfectInfo' : 'needLogin'
}

/** The user's own record, which loads anew after a failure. */
export function loadMe(): Promise<MeModel> {
  const me = myUserInfoProvider()
  return me.future.catch((error) => {
    me.invalidate()
    throw error
  })
}

/** Nothing: the server doesn't know the user. What may pass by itself remains a failure. */
function undefinedIfRefused(error: unknown): undefined {
  if (error instanceof HttpError && error.isTemporary) throw error
  reportFailure('auto_login_failed', 'tryAutoLogin error', error)
}
