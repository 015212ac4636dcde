import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startPeer } from '../../peer/server'
import { startBrowser } from '../kit/chromium'

const peer = await startPeer()
const address = `${peer.origin}/e2e/router/index.html`
let browser: Browser
let page: Page

beforeAll(async () => {
  browser = await startBrowser()
})
afterAll(() => Promise.all([browser.close(), peer.stop()]))
beforeEach(async () => {
  page = await browser.newPage({ viewport: { width: 400, height: 800 }, hasTouch: true })
  await page.route('**/tesk/**', (route) => route.abort()) // the home page below stays empty
  await page.goto(address)
  await page.waitForSelector('#pay')
})

/** Taps several times without a pause, faster than the screen is drawn. */
async function tapAtOnce(x: number, y: number, times: number) {
  const input = await page.context().newCDPSession(page)
  const tap = [{ type: 'touchStart', touchPoints: [{ x, y }] } as const, { type: 'touchEnd', touchPoints: [] } as const]
  await Promise.all(
    Array(times)
      .fill(tap)
      .flat()
      .map((touch) => input.send('Input.dispatchTouchEvent', touch)),
  )
}

/** Returns the button of the top page. A trial tap on it waits until the page accepts taps. */
const leave = () => page.locator('#leave').last()

test.each([
  ['page', '#service', '#leave', 'router.pages.length'],
  ['dialog', '#ask', '#yes', 'overlay.state.dialogs.length'],
])(
  'the second of two fast taps doesn’t reach the %s that the first one has opened',
  async (_, opener, button, count) => {
    if (opener === '#service') await page.tap('#play')
    await page.locator(opener).tap({ trial: true })
    await page.clock.install()
    await page.clock.pauseAt(Date.now() + 60_000)
    await page.tap(opener)
    await page.clock.runFor(20) // one frame, after which the page is created in a task
    await page.waitForSelector(button)
    await page.waitForFunction(() => document.getAnimations().every(({ playState }) => playState === 'finished'))
    await page.clock.runFor(300)
    const open = await page.evaluate(count)
    const second = async () => {
      await page.touchscreen.tap(200, 420)
      return page.evaluate(count)
    }
    expect(await second()).toBe(open)
    await page.clock.runFor(300)
    expect(await second()).toBe(Number(open) - 1)
  },
)

test('only the first of three taps at once reaches the page below the loading view', async () => {
  void page.evaluate(() => {
    for (const end = performance.now() + 300; performance.now() < end; );
  })
  await tapAtOnce(200, 5, 3)
  expect(await page.textContent('#pay')).toBe('1')
})

test.each([
  ['ltr', 100],
  ['rtl', -100],
])('with the text direction %s, a page is at %i px after three quarters of its animation', async (dir, x) => {
  await page.evaluate((dir) => (document.documentElement.dir = dir), dir)
  const animations = await page.context().newCDPSession(page)
  await animations.send('Animation.enable')
  await animations.send('Animation.setPlaybackRate', { playbackRate: 0.001 })
  await page.tap('#open')
  const left = await page
    .locator('main')
    .last()
    .locator('header')
    .evaluate((bar) => {
      for (const slide of document.getAnimations()) {
        slide.pause()
        slide.currentTime = 230 * 0.75
      }
      return bar.getBoundingClientRect().left
    })
  expect(left).toBe(x)
})

test('two taps at once on “leave” close one page, and the page below shows during the animation', async () => {
  await page.tap('#play')
  await page.tap('#service')
  await page.evaluate('void router.push(router.pages.at(-1).view)')
  await page.locator('#leave').nth(1).tap({ trial: true })
  await tapAtOnce(200, 700, 2)
  await page.waitForTimeout(50)
  expect(
    await page
      .locator('#leave')
      .first()
      .evaluate((leave) => leave.checkVisibility()),
  ).toBe(true)
  expect(await page.evaluate('router.pages.length')).toBe(4)
})

test('a game below another page isn’t reloaded, and receives no taps', async () => {
  const born = () =>
    page.evaluate(
      () => (document.querySelector<HTMLIFrameElement>('#game')!.contentWindow as Window & { born?: number }).born,
    )
  await page.tap('#play')
  await page.waitForFunction(() => 'born' in document.querySelector<HTMLIFrameElement>('#game')!.contentWindow!)
  const before = await born()
  for (const goBack of [() => page.touchscreen.tap(200, 700), () => page.goBack()]) {
    await page.tap('#service')
    await leave().tap({ trial: true })
    await goBack()
    await page.waitForSelector('#leave', { state: 'detached' })
  }
  expect([await born(), typeof before, page.url()]).toEqual([before, 'number', address])
})
