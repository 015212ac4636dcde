import { createRoot } from 'react-dom/client'
import { MyApp } from './my_app'
import { CancelledError } from './overlay/overlay'
import { OpenElsewherePage } from './pages/app_starter/open_elsewhere_page'
import { leaveFrame } from './pages/browser/leave_frame'
import { crashReporter } from './platform/crash_reporter'
import { oneWindow } from './platform/one_window'
import { shell } from './platform/shell'
import { back, router } from './router/app_router'
import * as routes from './router/routes'
import './services/http/api_client'
import { authenticationTokenProvider, authenticationUIDProvider } from './services/state_manager/authentication_state'
import { LanguageSetting } from './services/state_manager/language_setting'
import { hasNetworkProvider } from './services/state_manager/phone/has_network'
import { lifecycleStateProvider } from './services/state_manager/phone/lifecycle_state'
import { StateObject } from './state/state_object'
import './styles/app.css'
import { Logger } from './utils/logger/logger'
import { SpUtil } from './utils/sp_util'
import { idle, whenIdle } from './utils/wait'

function reportUncaught(error: unknown) {
  if (error instanceof CancelledError) return
  Logger.error('try_catch_exception', 'runZonedGuarded uncaught error', error)
  crashReporter.recordError(error)
}
addEventListener('error', ({ error }) => error && reportUncaught(error)) // without an error, it's only a notice
addEventListener('unhandledrejection', ({ reason }) => reportUncaught(reason))
StateObject.onFailure = (provider, error) =>
  Logger.error('provider_observer_failure', `provider=${provider} providerDidFail`, error)

/**
 * Returns the location that the application opens with, and removes it from the browser, since it may contain phone
 * numbers and codes. Any website can link to `#/…`, so that opens only pages that allow links. Tests use the history's
 * state instead, which opens any page.
 */
function takeLaunchLocation(): string {
  const { hash, pathname } = window.location
  const [, linked = '', path] = /^#((\/[^?]*).*)/.exec(hash) ?? []
  const isOpen = Object.values(routes).some((route) => route.isLinked && route.path === path)
  const location: string = history.state?.location ?? (isOpen ? linked : '')
  history.replaceState(null, '', pathname)
  return location
}

/**
 * Returns the location to open first. If `location` needs a login and nobody is signed in, that is the start page, and
 * `location` opens after the sign-in.
 */
async function reachable(location: string): Promise<string> {
  if (!location.startsWith(routes.MainPageRoute.path)) return location
  const login = await Promise.all([authenticationUIDProvider().future, authenticationTokenProvider().future])
  if (login.every(Boolean)) return location
  await SpUtil.setString('splash_route_url', `vomo://x${location}`)
  return ''
}

/** Loads the code of all pages, one after the other, so that they open without delay later. */
async function loadPages() {
  await whenIdle()
  loadFonts(600, 800)
  for (const { load } of Object.values(routes)) {
    await whenIdle()
    await load().catch(() => {}) // the page loads it again when it opens
  }
}

/** Loads fonts before any text needs them. Otherwise, text would first appear in another font. */
function loadFonts(...weights: number[]) {
  const load = (font: string, letters: string) => document.fonts.load(font, letters).catch(() => {}) // retried later
  for (const weight of weights) load(`${weight} 1em Poppins`, 'a\u0130') // Latin, Turkish
  load('1em "Cairo Variable"', '\u0639') // Arabic, in all weights
}

/**
 * Don't move this code to the top level. Pages import the file into which this module is bundled, so the `await` for a
 * page would never end.
 */
async function start() {
  const launchLocation = takeLaunchLocation()
  if (window !== top) return leaveFrame(launchLocation)
  const mayRun = await oneWindow.enter()
  // Until both are loaded, the start picture in `index.html` stays on the screen.
  await Promise.all([LanguageSetting.restore(), routes.AppStarterPageRoute.load()])
  if (!mayRun) return createRoot(document.getElementById('root')!).render(<OpenElsewherePage />)
  lifecycleStateProvider()
  hasNetworkProvider()
  void shell.styleBars()
  shell.listenForBack(back)
  router.go(await reachable(launchLocation))
  createRoot(document.getElementById('root')!, {
    onCaughtError: (error) => {
      const view = router.currentRoutePath
      const message = `Build发生奔溃，可能出现白屏, class = ${view}, native message = ${error}`
      crashReporter.recordError(new Error(message, { cause: error }))
    },
  }).render(<MyApp />)
  void idle(100).then(() => loadFonts(400, 500, 700)) // after the first requests to the server
  if (!navigator.connection?.saveData) setTimeout(loadPages, 5000)
}
void start()
