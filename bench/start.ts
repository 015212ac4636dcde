// Measures how soon the application can be used, on a CPU slowed down 4 times, compared with an empty React page.
import { readFileSync, rmSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { ConsoleMessage, Page } from 'playwright-core'
import { build } from 'vite'
import { startApp } from '../e2e/kit/app'
import { startBrowser } from '../e2e/kit/chromium'

const ROUNDS = 11

await build({
  root: 'bench/pages/empty',
  configFile: false,
  base: './',
  logLevel: 'error',
  build: { outDir: '../../../peer/dist/empty', target: 'chrome111' },
})
const app = await startApp()
const browser = await startBrowser()

/** The console message by which a page reports that it can be used. Asking the page instead would slow it down. */
let usable: Promise<ConsoleMessage> | undefined

/** URL of a script to block, which shows whether the page needs it. */
let blockedScript = ''

/** Slows a page down. The page reports when a tap can reach this text, and which scripts have been loaded by then. */
const watch = (text: string) => async (page: Page) => {
  if (blockedScript) await page.route(blockedScript, (route) => route.abort())
  usable = page.waitForEvent('console', (message) => message.text().startsWith('{"time"'))
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.addInitScript(`requestAnimationFrame(function look() {
    const element = document.evaluate(${JSON.stringify(`//*[text()="${text}"]`)}, document, null, 9).singleNodeValue
    const box = element?.getBoundingClientRect()
    if (!element?.contains(document.elementFromPoint(box.x + box.width / 2, box.y + box.height / 2)))
      return requestAnimationFrame(look)
    requestAnimationFrame(() => {
      const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'))
      console.log(JSON.stringify({ time: performance.now(), scripts: scripts.map(({ name }) => name) }))
    })
  })`)
}

const pages = {
  empty: async () => {
    const page = await browser.newPage({ viewport: { width: 375, height: 812 }, isMobile: true, deviceScaleFactor: 2 })
    await watch('Hello')(page)
    await page.goto(`${app.peer.origin}/empty/index.html`)
    return page
  },
  signIn: () => app.open('', { before: watch('OR') }),
  rooms: () => app.open('', { uid: 1001, before: watch("Ana's room") }),
}
type Name = keyof typeof pages
/** Returns the report of a page, or undefined if it can't be used within `timeout` milliseconds. */
async function open(name: Name, timeout = 15_000): Promise<{ time: number; scripts: string[] } | undefined> {
  const page = await pages[name]()
  const told = await Promise.race([usable, page.waitForTimeout(timeout)]).catch(() => {})
  await page.context().close()
  return told && JSON.parse(told.text())
}
/** Returns the compressed size of the scripts that the page needs before it can be used, in kilobytes. */
async function sizeOf(name: Name): Promise<number> {
  let size = 0
  for (const url of (await open(name))!.scripts) {
    blockedScript = url
    if (!(await open(name, 6000))) size += gzipSync(readFileSync(`peer/dist${new URL(url).pathname}`)).length
  }
  blockedScript = ''
  return size / 1000
}

const times = { empty: [] as number[], signIn: [] as number[], rooms: [] as number[] }
const names = ['empty', 'signIn', 'rooms'] as const
for (let i = 0; i < ROUNDS; i++) for (const name of names) times[name].push((await open(name))!.time)

const median = (name: Name) => times[name].sort((a, b) => a - b)[ROUNDS >> 1]!
const report = async (name: Name) =>
  `${median(name).toFixed()} ms with ${(await sizeOf(name)).toFixed()} kB of scripts, ${(median(name) / median('empty')).toFixed(1)} times an empty React page`
console.log(`start: sign-in page after ${await report('signIn')}`)
console.log(`start: rooms after ${await report('rooms')} (the start picture takes 500 ms; goal: 120 kB)`)
rmSync('peer/dist/empty', { recursive: true })
process.exit()
