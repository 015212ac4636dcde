import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { type Browser, chromium } from 'playwright-core'

/** Names of the program. The headless shell comes first: it draws no window, which halves the duration of the tests. */
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'chrome', 'chrome.exe']

function executablePath(): string {
  const found =
    process.env.CHROMIUM ??
    (process.env.PATH ?? '')
      .split(delimiter)
      .flatMap((folder) => names.map((name) => join(folder, name)))
      .find(existsSync)
  if (!found) throw new Error('Chromium is not on PATH: install it, or set CHROMIUM to its path.')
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
