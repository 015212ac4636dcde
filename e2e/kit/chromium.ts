import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { type Browser, chromium } from 'playwright-core'

/** The shell draws no window of its own, which halves the time of the tests. */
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
 * Playwright's own list, since the last one counts, and what Chromium would make anew for every window: two pages of its
 * address bar, which cost five times as much processor time as the window itself, and a process for the next window.
 */
const off = [
  'AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades,LensOverlay,MediaRouter,PaintHolding',
  'HttpsFirstBalancedModeAutoEnable,AvoidCorsURLLoaderRestartOnRedirect,NetworkTimeServiceQuerying,PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView,ThirdPartyStoragePartitioning,OptimizationHints,AimEnabled',
  'WebUIOmniboxPopup,WebUIOmniboxAimPopup,SpareRendererForSitePerProcess',
  'WebRtcHideLocalIpsWithMdns', // names that machines without a network of their own can't look up
]
/** Since Playwright hears of every error, Chromium would read all scripts again to find the lines of the first ones. */
const lines = '--js-flags=--no-enable-lazy-source-positions'
/** Two cameras, microphone and sound work without a person or a device, and files can come from the camera, as on phones. */
const media = [
  '--enable-blink-features=MediaCapture',
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream=device-count=2',
  '--autoplay-policy=no-user-gesture-required',
]

export const startBrowser = (): Promise<Browser> =>
  chromium.launch({ executablePath: executablePath(), args: [...quiet, ...media, lines, `--disable-features=${off}`] })
