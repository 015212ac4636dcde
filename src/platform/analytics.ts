import { isNative } from './native'

/** Reports each opened page to the analytics service. Does nothing in a browser. */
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
