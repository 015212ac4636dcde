import type { Unsubscribe } from '#/state/notifier'
import { isNative } from './native'

/** Notifications from the server, which also arrive while the application is closed. Browsers get none. */
export interface PushNotifications {
  /** Returns whether the user allows notifications. Asks them if they haven't decided yet. */
  ask(): Promise<boolean>
  /** Registers the phone to get notifications. Rejects if that fails. */
  register(): Promise<void>
  /**
   * Calls `listener` with the data of each notification that the user taps, also of one that has started the
   * application.
   */
  onTap(listener: (data: Readonly<Record<string, unknown>>) => void): Unsubscribe
}

const none: PushNotifications = { ask: async () => true, register: async () => {}, onTap: () => () => {} }

// Returns the module, as a promise can't resolve to a plug-in: its proxy has a `then`, too.
const plugin = () => import('@capacitor/push-notifications')
const capacitorNotifications: PushNotifications = {
  ask: async () => (await (await plugin()).PushNotifications.requestPermissions()).receive === 'granted',
  async register() {
    // `register` would crash a package without Firebase's settings. This call rejects first.
    await (await import('@capacitor-firebase/crashlytics')).FirebaseCrashlytics.didCrashOnPreviousExecution()
    const { PushNotifications: push } = await plugin()
    await new Promise<void>((succeed, fail) => {
      void push.addListener('registration', () => succeed())
      void push.addListener('registrationError', ({ error }) => fail(new Error(error)))
      push.register().catch(fail)
    })
  },
  onTap(listener) {
    const listening = plugin().then(({ PushNotifications: push }) =>
      push.addListener('pushNotificationActionPerformed', ({ notification }) => listener(notification.data ?? {})),
    )
    return () => void listening.then((listener) => listener.remove())
  },
}

export const pushNotifications = isNative ? capacitorNotifications : none
