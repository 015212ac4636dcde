import type { BrowserContextOptions, Page } from 'playwright-core'
import { ticket } from '../../peer/seal'
import { startPeer } from '../../peer/server'
import { startBrowser } from './chromium'
import { openUnwatched } from './unwatched'

export interface OpenOptions {
  /** Who is signed in; nobody by default. */
  uid?: number
  language?: 'en' | 'ar' | 'tr' | 'id'
  viewport?: BrowserContextOptions['viewport']
  /** A window on a desktop, with a mouse. */
  hasMouse?: boolean
  /** Fetches the code of pages before they open, as it does for users. It costs a window much processor time. */
  fetchesAhead?: boolean
  /** Runs in the page before the application. */
  before?: (page: Page) => Promise<unknown>
}

/** Stores what the application knows of its user, unless this window has stored something already. */
function storing({ uid, language = 'en', fetchesAhead }: OpenOptions): string {
  const stored = {
    'vomo.current_device_language': `"${language}"`,
    'vomo.is_first_enter_room': 'true',
    ...(uid && { 'vomo.last_login_uid': `${uid}`, 'vomo.protected.last_login_token': ticket(uid, 'login') }),
  }
  return `${fetchesAhead ? '' : "Object.defineProperty(navigator.connection, 'saveData', { value: true })"}
  if (top === window) {
    history.replaceState({ location: location.hash.slice(1) }, '') // any page, where links open only some
    if (!localStorage.length) Object.assign(localStorage, ${JSON.stringify(stored)})
  }`
}

/** Makes an error of whatever the page's security policy blocks, except for handlers in texts that users have written. */
const reportBlocked = () =>
  addEventListener('securitypolicyviolation', ({ effectiveDirective, blockedURI, sourceFile }) => {
    if (effectiveDirective !== 'script-src-attr')
      throw new Error(`${effectiveDirective} blocks ${blockedURI} of ${sourceFile}`)
  })

/** A peer of its own, with the application as it was last built, in a headless browser. */
export async function startApp() {
  const peer = await startPeer()
  const browser = await startBrowser()
  /** What pages have thrown and nobody has caught. */
  const errors: string[] = []

  /** Opens a location as any user, in a window of its own. */
  async function open(location = '', options: OpenOptions = {}) {
    const { hasMouse = false, before } = options
    const { viewport = hasMouse ? { width: 1366, height: 640 } : { width: 375, height: 812 } } = options
    const kind = { hasTouch: !hasMouse, isMobile: !hasMouse, deviceScaleFactor: hasMouse ? 1 : 2 }
    // What moves costs processor time in every frame. A test that watches it asks for it by `emulateMedia`.
    const context = await browser.newContext({ viewport, ...kind, reducedMotion: 'reduce' })
    await context.addInitScript(storing(options))
    await context.addInitScript(reportBlocked)
    const page = await context.newPage()
    page.setDefaultTimeout(30_000)
    page.on('pageerror', ({ name, stack, message }) => name === 'CancelledError' || errors.push(stack ?? message))
    // Playwright would scroll what can't be touched yet, and so turn the pages.
    await page.addLocatorHandler(
      page.locator('[data-untouchable]').first(),
      () => page.waitForFunction(() => !document.querySelector('[data-untouchable]')).then(() => {}),
      { noWaitAfter: true },
    )
    await before?.(page)
    await page.goto(`${peer.origin}/${location && `#${location}`}`)
    return page
  }

  /** The home of a user, for measurements. */
  const openToMeasure = (uid: number) => openUnwatched(browser, peer.origin, storing({ uid, fetchesAhead: true }))

  const closeWindows = () => Promise.all(browser.contexts().map((context) => context.close()))
  return { peer, open, openToMeasure, errors, closeWindows, stop: () => Promise.all([browser.close(), peer.stop()]) }
}
