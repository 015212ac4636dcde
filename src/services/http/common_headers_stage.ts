import { authenticationTokenProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { appDeviceProvider, xTokenProvider } from '#/services/state_manager/phone/runtime_info'
import type { AsyncStateObject } from '#/state/state_object'
import { translation } from '#/utils/translate'
import type { Stage } from './http_client'

/** Nothing after a failure. Only the first requests have to wait. */
const valueOrUndefined = <T>(object: AsyncStateObject<T>) => object.future.catch(() => undefined)

/** Tells the server who asks, from which phone, and in which language. */
export const commonHeadersStage: Stage = async (request, next) => {
  const [uid, token, device, xToken] = await Promise.all([
    valueOrUndefined(authenticationUIDProvider()),
    valueOrUndefined(authenticationTokenProvider()),
    valueOrUndefined(appDeviceProvider()),
    xTokenProvider().future,
  ])
  const headers: Record<string, string> = {
    ...request.headers,
    'content-type': 'application/json',
    appLanguage: translation.state.language,
    'x-auth-token': xToken,
    startTime: `${Date.now()}`,
  }
  if (uid && token) Object.assign(headers, { 'pub-uid': `${uid}`, 'oauth-token': token })
  if (device)
    Object.assign(headers, {
      systemLanguage: device.systemLanguage,
      timeZone: `${Math.trunc(-new Date().getTimezoneOffset() / 60)}`,
      storeCode: device.countryCode ?? '',
      appVersion: device.appVersion,
    })
  return next({ ...request, headers })
}
