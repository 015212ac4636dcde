import { pushNotifications } from '#/platform/push_notifications'
import { CommonApi } from '#/services/api/common_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { Logger } from '#/utils/logger/logger'

const ATTEMPTS = 3

/**
 * Asks for the permission to show notifications, registers the phone for them, and opens the link of a tapped
 * notification.
 */
export class PushManager extends StateObject<void> {
  build(): void {
    let endWaiting = () => {}
    // Only the last of several quick taps counts.
    const listener = (data: Readonly<Record<string, unknown>>) => {
      endWaiting()
      endWaiting = this.after(1000, () => follow(data))
    }
    this.onDispose(pushNotifications.onTap(listener))
    void this.#register()
  }

  async #register() {
    if (!(await pushNotifications.ask())) return Logger.network('im_push_register_status', 'not wanted by the user')
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++)
      try {
        await pushNotifications.register()
        return Logger.network('im_push_register_status', `register success attempt=${attempt}`)
      } catch (error) {
        if (attempt === ATTEMPTS) Logger.network('im_push_register_failed', 'IM Push registration exception', error)
      }
  }
}
export const pushManagerProvider = PushManager.provider('pushManagerProvider')

function follow({ ext, userID }: Readonly<Record<string, unknown>>): void {
  try {
    const { pushId, jumpUrl } = JSON.parse(`${ext}`)
    Logger.network('im_push_notification', `clicked userID=${userID} pushId=${pushId}`)
    const uid = Number(userID ?? authenticationUIDProvider().value) || 0
    if (pushId) CommonApi.pushClick(uid, `${pushId}`).catch(() => {})
    if (jumpUrl) LinkHandle.openUrlFromProvider(`${jumpUrl}`)
  } catch (error) {
    Logger.error('parse_error', 'IM OnNotificationClicked parse error', error)
  }
}
