import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'
import { OfflineError, type Stage } from './http_client'

/** They ask again by themselves. */
const silent = ['/config/long-link-url', '/api/room/mic/list/info']

/** Refuses requests at once while the phone has no network. */
export const offlineStage: Stage = (request, next) => {
  if (hasNetworkProvider().state) return next(request)
  const message = tr('Network abnormality, please try again later')
  if (!silent.includes(request.path)) showToast(message)
  return Promise.reject(new OfflineError(message))
}
