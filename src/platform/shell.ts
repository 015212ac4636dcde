import { isNative } from './native'

/**
 * Adds an empty entry to the browser's history. The back button then removes this entry instead of leaving the page.
 */
const arm = () => history.pushState(null, '')

/** Calls `back` for the browser's back button and the escape key. */
function listenInBrowser(back: () => void): void {
  arm()
  addEventListener('popstate', () => {
    if (location.hash) return location.reload() // a link was entered in the address bar: `main.tsx` opens it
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

/** Closes the application. The foreground service must be stopped first, since it would keep running. */
async function exitOnPhone(): Promise<void> {
  const { foregroundService } = await import('./foreground_service')
  await foregroundService.stop().catch(() => {})
  await (await import('@capacitor/app')).App.exitApp()
}

/** The controls of the phone or browser around the application: the back button and the status bar. */
export const shell = {
  /** Calls `back` for each press of the back key. If it returns false on a phone, the application closes. */
  listenForBack(back: () => boolean): void {
    if (isNative) void listenOnPhone(back)
    else listenInBrowser(back)
  },

  /**
   * Call this after closing an embedded web page. Links in that page have added entries to the browser's history.
   * Without this call, the back button would first go through these entries, with no visible effect.
   */
  forgetFrames(): void {
    if (!isNative) arm()
  },

  /** Closes the application on a phone. Does nothing in a browser. */
  async exit(): Promise<void> {
    if (isNative) await exitOnPhone()
  },

  /** On a phone, lets the page extend below the status bar, and makes the icons of the status bar light. */
  async styleBars(): Promise<void> {
    if (!isNative) return
    const { StatusBar, Style } = await import('@capacitor/status-bar')
    await StatusBar.setOverlaysWebView({ overlay: true })
    await StatusBar.setStyle({ style: Style.Dark })
  },
}
