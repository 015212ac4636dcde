// Also loaded before the packages are installed, so this file must not import any.
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** Names of the program. The headless shell comes first: it draws no window, which halves the duration of the tests. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'chrome.exe',
]

/** Returns the path of Chromium or Chrome: that of the variable CHROMIUM, or else one on PATH, macOS or Windows. */
export function findChromium() {
  const { CHROMIUM, PATH = '', PROGRAMFILES } = process.env
  const usual = [
    ...PATH.split(delimiter).flatMap((folder) => names.map((name) => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    `${PROGRAMFILES}/Google/Chrome/Application/chrome.exe`,
  ]
  return (CHROMIUM ? [CHROMIUM] : usual).find(existsSync)
}
