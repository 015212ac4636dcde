import { isNative } from './native'

/** Adds an empty entry to the browser's history, so that the back button doesn't leave the page. */
const arm = () => history.pushState(null, '')

/** Calls `back` for the browser's back button and the escape key. */
function listenInBrowser(back: () => void): void {
  arm()
  addEventListener('popstate', () => {
    arm()
    back()
  })
  addEventListener('keydown', ({ key, isComposing }) => {
    if (key === 'Escape' && !isComposing) back()
  })
}

async function listenOnPhone(back: () => boolean): Promise<void> {
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', () => void (back() || exitOnPhone()))
}

/** Stops the foreground service first, which would otherwise go on without the application. */
async function exitOnPhone(): Promise<void> {
  const { foregroundService } = await import('./foreground_service')
  await foregroundService.stop().catch(() => {})
  await (await import('@capacitor/app')).App.exitApp()
}

/** The controls of the phone or browser around the application: the back button and the status bar. */
export const shell = {
  /** Calls `back` for each press of the back key. On a phone, the application closes if it returns false. */
  listenForBack(back: () => boolean): void {
    if (isNative) void listenOnPhone(back)
    else listenInBrowser(back)
  },

  /**
   * Call this after closing an embedded web page. Its links have added entries to the history, for which the back
   * button would do nothing.
   */
  forgetFrames(): void {
    if (!isNative) arm()
  },

  /** Closes the application. A browser keeps its window. */
  async exit(): Promise<void> {
    if (isNative) await exitOnPhone()
  },

  /** Draws under the status bar, and gives it light icons. */
  async styleBars(): Promise<void> {
    if (!isNative) return
    const { StatusBar, Style } = await import('@capacitor/status-bar')
    await StatusBar.setOverlaysWebView({ overlay: true })
    await StatusBar.setStyle({ style: Style.Dark })
  },
}
