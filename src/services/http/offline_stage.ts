import { hasNetworkProvider, serverReached } from '#/services/state_manager/phone/has_network'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'
import { OfflineError, type Stage } from './http_client'

/** Requests that are repeated until they succeed. */
const silent = ['/config/long-link-url', '/api/room/mic/list/info']

/** Milliseconds after a touch in which a request may be one that the user has asked for. */
const RECENT = 5000
let lastTouch = Number.NEGATIVE_INFINITY
function recordTouch({ type }: Event) {
  lastTouch = type === 'visibilitychange' ? Number.NEGATIVE_INFINITY : Date.now()
}
// Unit tests of services run without a window.
for (const type of ['pointerdown', 'keydown', 'visibilitychange'])
  globalThis.addEventListener?.(type, recordTouch, true)

/**
 * Rejects requests at once while there is no network, and tells a user who has just touched the application. Without a touch,
 * the application is loading by itself, as it does when the user returns, often before the network does.
 */
export const offlineStage: Stage = async (request, next) => {
  if (hasNetworkProvider().state) {
    const reply = await next(request)
    serverReached.notifyListeners()
    return reply
  }
  const message = tr('Network abnormality, please try again later')
  if (Date.now() - lastTouch < RECENT && !silent.includes(request.path)) showToast(message)
  throw new OfflineError(message)
}
