import { createRoot } from 'react-dom/client'
import { MyApp } from './my_app'
import { crashReporter } from './platform/crash_reporter'
import { back, router } from './router/app_router'
import { listenForBack } from './router/back_key'
import './styles/app.css'
import { StateObject } from './state/state_object'
import { Logger } from './utils/logger/logger'
import { SpUtil } from './utils/sp_util'
import { Language, translateTo } from './utils/translate'

function reportUncaught(error: unknown) {
  Logger.error('try_catch_exception', 'runZonedGuarded uncaught error', error)
  crashReporter.recordError(error)
}
addEventListener('error', ({ error }) => reportUncaught(error))
addEventListener('unhandledrejection', ({ reason }) => reportUncaught(reason))
StateObject.onFailure = (provider, error) =>
  Logger.error('provider_observer_failure', `provider=${provider} providerDidFail`, error)

/** The location that a link or a test opens with. It leaves the address bar, since it may hold phone numbers and codes. */
function takeLaunchLocation(): string {
  const location = decodeURI(window.location.hash.slice(1))
  history.replaceState(null, '', window.location.pathname)
  return location
}

const launchLocation = takeLaunchLocation()
const stored = await SpUtil.getString('current_device_language', '')
await translateTo(Object.values(Language).find((code) => code === stored) ?? Language.en)
listenForBack(back)
router.go(launchLocation)
createRoot(document.getElementById('root')!, { onCaughtError: (error) => crashReporter.recordError(error) }).render(
  <MyApp />,
)
