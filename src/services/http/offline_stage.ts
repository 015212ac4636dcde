import { hasNetworkProvider, serverReached } from '#/services/state_manager/phone/has_network'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'
import { OfflineError, type Stage } from './http_client'

/**
 * Paths of background requests that are retried until they succeed. No toast appears if they fail without a network.
 */
const silent = ['/config/long-link-url', '/api/room/mic/list/info']

/** A request within this time after a touch or key press was probably caused by the user. In milliseconds. */
const RECENT = 5000
let lastTouch = Number.NEGATIVE_INFINITY
function recordTouch({ type }: Event) {
  lastTouch = type === 'visibilitychange' ? Number.NEGATIVE_INFINITY : Date.now()
}
// `?.` because some unit tests run without a window.
for (const type of ['pointerdown', 'keydown', 'visibilitychange'])
  globalThis.addEventListener?.(type, recordTouch, true)

/**
 * Rejects requests at once while the phone has no network. A toast says so only if the user has touched the screen or
 * pressed a key in the last 5 seconds. Otherwise the application is loading by itself, which isn't worth a toast.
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
