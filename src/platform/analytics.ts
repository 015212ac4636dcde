import { isNative } from './native'

/** Counts which pages are seen, for those who run the application. */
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
