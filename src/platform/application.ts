import { isNative } from './native'

export const application = {
  /** Closes the application. A browser keeps its tab. */
  async exit(): Promise<void> {
    if (isNative) await (await import('@capacitor/app')).App.exitApp()
  },
}
