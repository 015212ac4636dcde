import { translation } from '../../utils/translate'
import { authenticationTokenProvider, authenticationUIDProvider } from '../state_manager/authentication_state'
import type { Stage } from './http_client'

/** Tells the server who asks, and in which language. */
export const commonHeadersStage: Stage = (request, next) => {
  const uid = authenticationUIDProvider().value
  const token = authenticationTokenProvider().value
  const account = uid && token ? { 'pub-uid': `${uid}`, 'oauth-token': token } : {}
  const headers = {
    'content-type': 'application/json',
    ...request.headers,
    ...account,
    appLanguage: translation.state.language,
    startTime: `${Date.now()}`,
  }
  return next({ ...request, headers })
}
