import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { type Browser, chromium } from 'playwright-core'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'chrome', 'chrome.exe']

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
/** Microphone and sound work without a person or a device, and files can come from the camera, as on phones. */
const media = [
  '--enable-blink-features=MediaCapture',
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  '--autoplay-policy=no-user-gesture-required',
]

export const startBrowser = (): Promise<Browser> =>
  chromium.launch({ executablePath: executablePath(), args: [...quiet, ...media] })
