import type { BrowserContextOptions, Page } from 'playwright-core'
import { createToken } from '../../peer/seal'
import { startPeer } from '../../peer/server'
import { startBrowser } from './chromium'
import { openWithoutPlaywright } from './open_without_playwright'
import { noteTaps } from './unsafe_payments'

export interface OpenOptions {
  /** The user who is signed in. Nobody by default. */
  uid?: number
  language?: 'en' | 'ar' | 'tr' | 'id'
  viewport?: BrowserContextOptions['viewport']
  /** Opens a desktop window with a mouse. */
  hasMouse?: boolean
  /** Loads the code of pages in advance, as for real users. This costs much processor time, so tests leave it off. */
  preloadsPages?: boolean
  /** Prepares the page before the application loads. */
  before?: (page: Page) => Promise<unknown>
}

/** Returns a script that signs the user in and sets the language, unless the window has already stored something. */
function storageScript({ uid, language = 'en', preloadsPages }: OpenOptions): string {
  const stored = {
    'vomo.current_device_language': `"${language}"`,
    'vomo.is_first_enter_room': 'true',
    ...(uid && { 'vomo.last_login_uid': `${uid}`, 'vomo.protected.last_login_token': createToken(uid, 'login') }),
  }
  return `${preloadsPages ? '' : "Object.defineProperty(navigator.connection, 'saveData', { value: true })"}
  if (top === window) {
    history.replaceState({ location: location.hash.slice(1) }, '') // tests may open any page; links can open only some
    if (!localStorage.length) Object.assign(localStorage, ${JSON.stringify(stored)})
  }`
}

/** Throws an error if the page's security policy blocks something. Inline handlers in texts of users are expected. */
const reportBlocked = () =>
  addEventListener('securitypolicyviolation', ({ effectiveDirective, blockedURI, sourceFile }) => {
    if (effectiveDirective !== 'script-src-attr')
      throw new Error(`${effectiveDirective} blocks ${blockedURI} of ${sourceFile}`)
  })

/** Starts a separate peer, which serves the latest build of the application, and a headless browser. */
export async function startApp() {
  const peer = await startPeer()
  const browser = await startBrowser()
  /** Errors that pages have thrown and nothing has caught. */
  const errors: string[] = []

  /** Opens a page of the application as any user, in a separate window. */
  async function open(location = '', options: OpenOptions = {}) {
    const { hasMouse = false, before } = options
    const { viewport = hasMouse ? { width: 1366, height: 640 } : { width: 375, height: 812 } } = options
    const kind = { hasTouch: !hasMouse, isMobile: !hasMouse, deviceScaleFactor: hasMouse ? 1 : 2 }
    // Animations are off, because they cost processor time. A test that needs them turns them on by `emulateMedia`.
    const context = await browser.newContext({ viewport, ...kind, reducedMotion: 'reduce' })
    await context.addInitScript(storageScript(options))
    await context.addInitScript(reportBlocked)
    await context.addInitScript(noteTaps)
    const page = await context.newPage()
    page.setDefaultTimeout(30_000)
    page.on('pageerror', ({ name, stack, message }) => name === 'CancelledError' || errors.push(stack ?? message))
    // New pages ignore taps at first. Playwright would then scroll, and so change the tab; this makes it wait instead.
    await page.addLocatorHandler(
      page.locator('[data-untouchable]').first(),
      () => page.waitForFunction(() => !document.querySelector('[data-untouchable]')).then(() => {}),
      { noWaitAfter: true },
    )
    await before?.(page)
    await page.goto(`${peer.origin}/${location && `#${location}`}`)
    return page
  }

  /** Opens the home page of a user for measurements. */
  const openToMeasure = (uid: number) =>
    openWithoutPlaywright(browser, peer.origin, storageScript({ uid, preloadsPages: true }))

  const closeWindows = () => Promise.all(browser.contexts().map((context) => context.close()))
  return { peer, open, openToMeasure, errors, closeWindows, stop: () => Promise.all([browser.close(), peer.stop()]) }
}
