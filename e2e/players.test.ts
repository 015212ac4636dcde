import { readFile } from 'node:fs/promises'
import type { Browser, BrowserContext, Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startBrowser } from './chromium'
import type { stage } from './players/page'
import { serveStage } from './players/serve'

let server: Awaited<ReturnType<typeof serveStage>>
let browser: Browser
let context: BrowserContext
let page: Page
/** What the file server answers, by address; and what it was asked. */
let files: Record<string, (string | Buffer | number)[]>
let asked: string[]

beforeAll(async () => {
  server = await serveStage()
  browser = await startBrowser()
})
afterAll(async () => {
  await browser.close()
  await server.stop()
})

beforeEach(async () => {
  files = {}
  asked = []
  context = await browser.newContext({ viewport: { width: 375, height: 812 } })
  await context.route('http://files.test/**', async (route) => {
    const url = route.request().url()
    const answers = files[url.slice('http://files.test/'.length)] ?? [404]
    asked.push(url)
    const answer = answers.length > 1 ? answers.shift()! : answers[0]!
    const headers = { 'access-control-allow-origin': '*' }
    await route.fulfill(typeof answer === 'number' ? { status: answer, headers } : { body: answer, headers })
  })
  page = await server.open(context)
  return () => context.close()
})

const show = (effects: Parameters<typeof stage.show>[0], at = page) =>
  at.evaluate((effects) => window.stage.show(effects), effects)
const ended = () => page.evaluate(() => window.stage.ended)
const untilEnded = (count = 1) => page.waitForFunction((count) => window.stage.ended.length >= count, count)
const untilShown = (count = 1, at = page) =>
  at.waitForFunction((count) => window.stage.seen().filter(({ filled }) => filled > 0.02).length === count, count)
/** Long enough for a second report of an end, if there were one. */
const settle = () => page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 300)))

test.each([
  `demo/props/ember_entry.svga`,
  `demo/props/sports_car.mp4`,
  'assets/animations/combo_effect.pag',
  'assets/animations/bg_lucky_bag_open.mp4',
])('%s is seen, ends once and leaves nothing behind', async (src) => {
  await show({ it: { src } })
  await untilShown()
  expect(await ended()).toEqual([])
  await untilEnded()
  await settle()
  expect(await ended()).toEqual([src])
  expect(await page.locator('canvas, video').count()).toBe(0)
})

const broken = async (path: string, length: number) => (await readFile(path)).subarray(0, length)
test.each([
  ['missing.svga', 404],
  ['empty.svga', ''],
  ['page.svga', '<html>Sign in to this network</html>'],
  ['half.svga', await broken(`peer/files/demo/gifts/cake.svga`, 9000)],
  ['half.pag', await broken('public/assets/animations/combo_effect.pag', 900)],
  ['half.mp4', await broken(`peer/files/demo/gifts/castle.mp4`, 900)],
  ['other.mp4', Buffer.from('\0\0\0\x10ftypmp42\0\0\0\0')],
])('%s ends once, at once', async (name, answer) => {
  files[name] = [answer]
  const src = `http://files.test/${name}`
  await show({ it: { src } })
  await untilEnded()
  await settle()
  expect(await ended()).toEqual([src])
})

test('a replaced effect has ended, one that was taken away reports nothing', async () => {
  const [first, second] = [`demo/gifts/cake.svga`, `demo/gifts/teddy.svga`]
  await show({ it: { src: first, loop: true } })
  await untilShown()
  await show({ it: { src: second, loop: true } })
  await untilEnded()
  expect(await ended()).toEqual([first])
  await untilShown()
  await show({})
  await settle()
  expect(await ended()).toEqual([first])
})

test('a file is loaded once for all who show it, and once for ever', async () => {
  files['cake.svga'] = [await readFile(`peer/files/demo/gifts/cake.svga`)]
  const cake = { src: 'http://files.test/cake.svga', loop: true }
  await show({ a: cake, b: cake, c: cake })
  await untilShown(3)
  const later = await server.open(context)
  await show({ a: cake }, later)
  await untilShown(1, later)
  expect(asked).toHaveLength(1)
})

test('a broken file is loaded again, once for all who show it', async () => {
  files['cake.svga'] = ['<html>Sign in to this network</html>', await readFile(`peer/files/demo/gifts/cake.svga`)]
  const cake = { src: 'http://files.test/cake.svga', loop: true }
  await show({ a: cake, b: cake, c: cake })
  await untilShown(3)
  expect(asked).toHaveLength(2)
})

const magenta = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path fill="#f0f" d="M0 0h9v9H0z"/></svg>'
test.each([
  ['assets/animations/pk_win.svga', 'avatar02'],
  ['assets/animations/big_rocket_fly_lv1.mp4', 'user'],
])('%s shows a picture that it is given', async (src, name) => {
  await context.route('http://files.test/picture', (route) =>
    route.fulfill({ body: magenta, contentType: 'image/svg+xml', headers: { 'access-control-allow-origin': '*' } }),
  )
  await show({ it: { src, loop: true, pictures: { [name]: 'http://files.test/picture' } } })
  await page.waitForFunction(() => window.stage.seen().some(({ magenta }) => magenta > 0.001))
})

test('a stored file is valid for a time, serves while it cannot be renewed, and goes when nobody uses it', async () => {
  files.list = ['first', 'second', 503]
  files.other = ['other']
  const read = (name: string) =>
    page.evaluate(async (name) => (await window.stage.files.getFile(`http://files.test/${name}`)).text(), name)
  const after = (days: number) => page.clock.setFixedTime(Date.UTC(2030, 0, 1 + days))
  await after(0)
  expect([await read('list'), await read('list')]).toEqual(['first', 'first'])
  await after(8)
  expect(await read('list')).toBe('second')
  await after(16)
  expect(await read('list')).toBe('second')
  expect(asked).toHaveLength(3)
  await after(47)
  await read('other')
  expect(await page.evaluate(() => window.stage.files.find('http://files.test/list'))).toBeUndefined()
})

test('PAG films come back after the phone has taken away what they are drawn with', async () => {
  const src = 'assets/animations/default_ripple_wave.pag'
  await show({ one: { src, loop: true }, other: { src, loop: true } })
  await untilShown(2)
  await page.evaluate(() => window.stage.loseContexts())
  await untilShown(0)
  await untilShown(2)
})
