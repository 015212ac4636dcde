// First load and time to the first usable view, each under 4 times CPU slow-down.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { startApp } from '../e2e/app'

const app = await startApp()
const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!
const slow = async (page: Page) =>
  (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })

/** From opening to a text on the screen, the median of seven runs, with the scripts that it took. */
async function timeTo(text: string, uid = 0) {
  const times: number[] = []
  let scripts: string[] = []
  for (let i = 0; i < 7; i++) {
    const page = await app.open('', { uid, before: slow })
    await page.getByText(text, { exact: true }).first().waitFor()
    times.push(await page.evaluate(() => performance.now()))
    const loaded = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
    scripts = loaded.filter((name) => name.endsWith('.js'))
    await page.context().close()
  }
  const sizes = scripts.map((url) => gzipSync(readFileSync(`dist${new URL(url).pathname}`)).length)
  const size = Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1000)
  return `${Math.round(median(times))} ms with ${size} kB of scripts`
}

console.log(`start: sign-in page after ${await timeTo('OR')}`)
console.log(`start: rooms after ${await timeTo("Ana's room", 1001)} (goal: 200 kB)`)
await app.stop()
process.exit()
