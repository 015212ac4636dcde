import type { End } from '#/state/notifier'
import { isNative } from './native'

/** Notifications from the server, also while the application is closed. */
export interface PushNotifications {
  /** Whether the user wants them; asks if nobody has answered yet. */
  ask(): Promise<boolean>
  /** Has the phone take them. Fails when it can't. */
  register(): Promise<void>
  /** Hears the data of each notification that is tapped, also of the one that has started the application. */
  onTap(hear: (data: Readonly<Record<string, unknown>>) => void): End
}

const none: PushNotifications = { ask: async () => true, register: async () => {}, onTap: () => () => {} }

// A plug-in answers to any name, also to "then": no promise may hold one itself.
const plugin = () => import('@capacitor/push-notifications')
const capacitorNotifications: PushNotifications = {
  ask: async () => (await (await plugin()).PushNotifications.requestPermissions()).receive === 'granted',
  async register() {
    // A package without Firebase's settings would end here. This call fails instead.
    await (await import('@capacitor-firebase/crashlytics')).FirebaseCrashlytics.didCrashOnPreviousExecution()
    const { PushNotifications: push } = await plugin()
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
