// From the opening to the rooms that a returning user can tap, beside an empty React page of the same Vite, both under
// 4 times CPU slow-down.
import { rmSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { build } from 'vite'
import { startApp } from '../e2e/app'
import { startBrowser } from '../e2e/chromium'

const ROUNDS = 11

await build({
  root: 'bench/pages/empty',
  configFile: false,
  base: './',
  logLevel: 'error',
  build: { outDir: '../../../dist/empty', target: 'chrome111' },
})
const app = await startApp()
const browser = await startBrowser()

/** Slows the page down, and has it note when it has drawn a frame with the text. */
const watch = (text: string) => async (page: Page) => {
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.addInitScript(`requestAnimationFrame(function look() {
    if (document.body?.textContent.includes(${JSON.stringify(text)}))
      requestAnimationFrame(() => { window.shownAt = performance.now() })
    else requestAnimationFrame(look)
  })`)
}
async function shownAt(page: Page): Promise<number> {
  const time = await (await page.waitForFunction<number>('window.shownAt')).jsonValue()
  await page.context().close()
  return time
}

async function openEmpty(): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 }, isMobile: true, deviceScaleFactor: 2 })
  await watch('Hello')(page)
  await page.goto(`${app.peer.origin}/empty/index.html`)
  return page
}

const rooms: number[] = []
const empty: number[] = []
for (let i = 0; i < ROUNDS; i++) {
  rooms.push(await shownAt(await app.open('', { uid: 1001, before: watch("Ana's room") })))
  empty.push(await shownAt(await openEmpty()))
}
const median = (times: number[]) => times.sort((a, b) => a - b)[ROUNDS >> 1]!
const [ours, bare] = [median(rooms), median(empty)]
console.log(
  `home: rooms after ${ours.toFixed()} ms, ${(ours / bare).toFixed(2)} times an empty React page of ${bare.toFixed()} ms (goal: 1.5)`,
)
rmSync('dist/empty', { recursive: true })
process.exit()
