import { isNative } from './native'

/** The history of a browser holds an empty entry for its back button, and never a location. */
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

/** What keeps the application alive would outlive it. */
async function exitOnPhone(): Promise<void> {
  const { foregroundService } = await import('./foreground_service')
  await foregroundService.stop().catch(() => {})
  await (await import('@capacitor/app')).App.exitApp()
}

/** The frame that a phone or a browser puts around the application. */
export const shell = {
  /** Passes on each press of the back key. When there was nothing to go back to, a phone closes the application. */
  listenForBack(back: () => boolean): void {
    if (isNative) void listenOnPhone(back)
    else listenInBrowser(back)
  },

  /** After a web page has gone: each link followed in it has left an entry in the history, which would take a press. */
  forgetFrames(): void {
    if (!isNative) arm()
  },

  /** Closes the application. A browser keeps its window. */
  async exit(): Promise<void> {
    if (isNative) await exitOnPhone()
  },

  /** Draws under a status bar with light signs. */
  async styleBars(): Promise<void> {
    if (!isNative) return
    const { StatusBar, Style } = await import('@capacitor/status-bar')
    await StatusBar.setOverlaysWebView({ overlay: true })
    await StatusBar.setStyle({ style: Style.Dark })
  },
}
