import puppeteer from 'puppeteer-core'
import type { BrowserWindow } from './browser_window'
import { find, startDisplay } from './display'

const executablePath = find('firefox-esr', 'firefox')
export const isFirefoxThere = Boolean(executablePath && find('Xvfb'))

export async function startFirefox(): Promise<BrowserWindow> {
  const display = await startDisplay()
  const browser = await puppeteer.launch({
    browser: 'firefox',
    executablePath: executablePath!,
    headless: false, // films aren't drawn without a window
    env: display.env,
    defaultViewport: { width: 375, height: 812 },
    extraPrefsFirefox: {
      'media.autoplay.default': 0,
      'media.navigator.permission.disabled': true,
      'media.navigator.streams.fake': true,
      'webgl.force-enabled': true,
    },
  })
  const [page] = await browser.pages()
  return {
    visit: async (url) => void (await page!.goto(url)),
    run: (script, ...args) => page!.evaluate(script as (...args: unknown[]) => never, ...args),
    async stop() {
      await browser.close()
      display.stop()
    },
  }
}
