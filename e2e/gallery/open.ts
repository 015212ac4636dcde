import type { Browser } from 'playwright-core'
import { afterAll, beforeAll } from 'vitest'
import { startPeer } from '../../peer/server'
import { startBrowser } from '../kit/chromium'

const peer = await startPeer()
let browser: Browser

beforeAll(async () => {
  browser = await startBrowser()
})
afterAll(() => Promise.all([browser.close(), peer.stop()]))

/** Opens a section of the gallery. Errors that contain "on purpose" are part of an example, and aren't reported. */
export async function open(section: string, language = 'en') {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 }, hasTouch: true })
  const errors: string[] = []
  const report = (text: string) => !text.includes('on purpose') && errors.push(text)
  page.on('pageerror', (error) => report(`${error}`))
  page.on('console', (message) => message.type() === 'error' && report(message.text()))
  await page.goto(`${peer.origin}/e2e/gallery/index.html?section=${section}&language=${language}`)
  await page.locator('section').last().waitFor()
  return { page, errors, example: (title: string) => page.getByRole('region', { name: title, exact: true }) }
}
