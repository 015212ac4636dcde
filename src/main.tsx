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
import { LanguageSetting } from './services/state_manager/language_setting'
import { hasNetworkProvider } from './services/state_manager/phone/has_network'
import { lifecycleStateProvider } from './services/state_manager/phone/lifecycle_state'
import { StateObject } from './state/state_object'
import './styles/app.css'
import { Logger } from './utils/logger/logger'
import { idle, whenIdle } from './utils/wait'

function reportUncaught(error: unknown) {
  if (error instanceof CancelledError) return
  Logger.error('try_catch_exception', 'runZonedGuarded uncaught error', error)
  crashReporter.recordError(error)
}
addEventListener('error', ({ error }) => error && reportUncaught(error)) // without one, it is a notice of the browser's
addEventListener('unhandledrejection', ({ reason }) => reportUncaught(reason))
StateObject.onFailure = (provider, error) =>
  Logger.error('provider_observer_failure', `provider=${provider} providerDidFail`, error)

/**
 * The location that the application opens with. Any website can write it into the address, so there only pages count
 * that links may open; tests write it into the history. It leaves both, since it may hold phone numbers and codes.
 */
function takeLaunchLocation(): string {
  const { hash, pathname } = window.location
  const [, linked = '', path] = /^#((\/[^?]*).*)/.exec(hash) ?? []
  const isOpen = Object.values(routes).some((route) => route.isLinked && route.path === path)
  const location: string = history.state?.location ?? (isOpen ? linked : '')
  history.replaceState(null, '', pathname)
  return location
}

/** Fetches the code of all pages, one after the other, so that each opens at once. */
async function loadPages() {
  await whenIdle()
  loadFonts(600, 800)
  for (const { load } of Object.values(routes)) {
    await whenIdle()
    await load().catch(() => {}) // it is asked for again when its page opens
  }
}

/** Fetches fonts while there is no text in them yet, so that it never changes its look. */
function loadFonts(...weights: number[]) {
  const load = (font: string, letters: string) => document.fonts.load(font, letters).catch(() => {}) // texts ask again
  for (const weight of weights) load(`${weight} 1em Poppins`, 'a\u0130') // Latin, Turkish
  load('1em "Cairo Variable"', '\u0639') // Arabic, in all weights
}

/** Not at the top level: the pages share a file with this module, and would wait for its end. */
async function start() {
  const launchLocation = takeLaunchLocation()
  if (window !== top) return leaveFrame(launchLocation)
  const mayRun = await oneWindow.enter()
  // The start picture of the markup stays until its own page can take its place.
  await Promise.all([LanguageSetting.restore(), routes.AppStarterPageRoute.load()])
  if (!mayRun) return createRoot(document.getElementById('root')!).render(<OpenElsewherePage />)
  lifecycleStateProvider()
  hasNetworkProvider()
  void shell.styleBars()
  shell.listenForBack(back)
  router.go(launchLocation)
  createRoot(document.getElementById('root')!, {
    onCaughtError: (error) => {
      const view = router.currentRoutePath
      const message = `Build发生奔溃，可能出现白屏, class = ${view}, native message = ${error}`
      crashReporter.recordError(new Error(message, { cause: error }))
    },
  }).render(<MyApp />)
  void idle(100).then(() => loadFonts(400, 500, 700)) // behind the first questions to the server
  if (!navigator.connection?.saveData) setTimeout(loadPages, 5000)
}
void start()
