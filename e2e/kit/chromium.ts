import { type Browser, chromium } from 'playwright-core'
import { findChromium } from '../../scripts/find_chromium.mjs'

function executablePath(): string {
  const found = findChromium()
  if (!found) throw new Error('Chromium is missing: install it, or set CHROMIUM to its path.')
  return found
}

const quiet = ['--disable-quic', '--disable-background-networking', '--disable-component-update', '--disable-sync']
/**
 * Features to turn off. Only the last such list counts, so this includes Playwright's own. The others cost time for
 * every new window: two pages of the address bar, which need five times as much processor time as the window itself,
 * and a spare process.
 */
const off = [
  'AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades,LensOverlay,MediaRouter,PaintHolding',
  'HttpsFirstBalancedModeAutoEnable,AvoidCorsURLLoaderRestartOnRedirect,NetworkTimeServiceQuerying,PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView,ThirdPartyStoragePartitioning,OptimizationHints,AimEnabled',
  'WebUIOmniboxPopup,WebUIOmniboxAimPopup,SpareRendererForSitePerProcess',
  'WebRtcHideLocalIpsWithMdns', // hides local addresses behind names that some machines can't look up
]
/**
 * Playwright reports every error. Without this flag, Chromium reads all scripts again to find the lines of the first
 * ones.
 */
const lines = '--js-flags=--no-enable-lazy-source-positions'
/** Simulates two cameras, a microphone and sound. File inputs can open the camera, as on phones. */
const media = [
  '--enable-blink-features=MediaCapture',
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream=device-count=2',
  '--autoplay-policy=no-user-gesture-required',
]

export const startBrowser = (): Promise<Browser> =>
  chromium.launch({ executablePath: executablePath(), args: [...quiet, ...media, lines, `--disable-features=${off}`] })
