import { authenticationTokenProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { appDeviceProvider, xTokenProvider } from '#/services/state_manager/phone/runtime_info'
import type { AsyncStateObject } from '#/state/state_object'
import { translation } from '#/utils/translate'
import type { Stage } from './http_client'

/** Waits until the state has loaded, which delays only the first requests. Returns undefined if loading failed. */
const valueOrUndefined = <T>(object: AsyncStateObject<T>) => object.future.catch(() => undefined)

/** Adds headers about the signed-in user, the phone and the language. */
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
