import type { End } from '#/state/notifier'
import { isNative } from './native'

/** Notifications from the server, also while the application is closed. */
export interface PushNotifications {
  /** Has the phone take them. Fails when it can't, or when the user doesn't want them. */
  register(): Promise<void>
  /** Hears the data of each notification that is tapped, also of the one that has started the application. */
  onTap(hear: (data: Readonly<Record<string, unknown>>) => void): End
}

const none: PushNotifications = { register: async () => {}, onTap: () => () => {} }

// A plug-in answers to any name, also to "then": no promise may hold one itself.
const plugin = () => import('@capacitor/push-notifications')
const capacitorNotifications: PushNotifications = {
  async register() {
    const { PushNotifications: push } = await plugin()
    if ((await push.requestPermissions()).receive !== 'granted') throw new Error('The user wants no notifications')
    await new Promise<void>((succeed, fail) => {
      void push.addListener('registration', () => succeed())
      void push.addListener('registrationError', ({ error }) => fail(new Error(error)))
      push.register().catch(fail)
    })
  },
  onTap(hear) {
    const listening = plugin().then(({ PushNotifications: push }) =>
      push.addListener('pushNotificationActionPerformed', ({ notification }) => hear(notification.data ?? {})),
    )
    return () => void listening.then((listener) => listener.remove())
  },
}

export const pushNotifications = isNative ? capacitorNotifications : none
