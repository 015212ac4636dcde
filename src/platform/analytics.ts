import { isNative } from './native'

/** Reports the pages that users open to the deployment's analytics. */
export interface Analytics {
  reportScreen(name: string): void
}

const none: Analytics = { reportScreen() {} }

const capacitorAnalytics: Analytics = {
  reportScreen(screenName) {
    window.Capacitor!.nativePromise('FirebaseAnalytics', 'setCurrentScreen', { screenName }).catch(() => {})
  },
}

export const analytics = isNative ? capacitorAnalytics : none
