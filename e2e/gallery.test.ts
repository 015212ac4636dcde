import { readdirSync } from 'node:fs'
import type { Browser, Page } from 'playwright-core'
import { createServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBrowser } from './chromium'

let server: ViteDevServer
let browser: Browser

beforeAll(async () => {
  server = await createServer({ logLevel: 'error', server: { port: 0 } })
  await server.listen()
  browser = await startBrowser()
})
afterAll(async () => {
  await browser.close()
  await server.close()
})

async function open(section: string, language = 'en') {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 }, hasTouch: true })
  const errors: string[] = []
  const report = (text: string) => !text.includes('on purpose') && errors.push(text)
  page.on('pageerror', (error) => report(`${error}`))
  page.on('console', (message) => message.type() === 'error' && report(message.text()))
  await page.goto(`${server.resolvedUrls!.local[0]}e2e/gallery/index.html?section=${section}&language=${language}`)
  await page.locator('section').last().waitFor()
  return { page, errors, example: (title: string) => page.getByRole('region', { name: title, exact: true }) }
}

const sections = readdirSync(new URL('gallery/sections', import.meta.url)).map((file) => file.replace('.tsx', ''))

test.each(sections)('the gallery shows its %s in both reading directions', async (section) => {
  for (const language of ['en', 'ar']) {
    const { page, errors } = await open(section, language)
    await page.waitForLoadState('networkidle')
    expect(errors).toEqual([])
    await page.close()
  }
})

/** Draws a finger over the screen. */
async function drag(page: Page, [x, y]: [number, number], [dx, dy]: [number, number]) {
  const input = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x, y })
  for (let i = 1; i <= 10; i++) await touch('touchMove', { x: x + (dx * i) / 10, y: y + (dy * i) / 10 })
  return () => touch('touchEnd')
}

test('a list loads page after page while it is scrolled, and anew when it is pulled down', async () => {
  const { page, example } = await open('lists')
  const list = example('VomoListView')
  await list.getByText('1', { exact: true }).waitFor()
  const scroll = (top: number) =>
    list.locator('ul').evaluate((ul, top) => ul.parentElement!.parentElement!.scrollTo(0, top), top)
  for (const last of ['40', '60', '67']) {
    await scroll(1e5)
    await list.getByText(last, { exact: true }).waitFor()
  }
  await list.getByText('The end').waitFor()
  await scroll(0)
  const letGo = await drag(page, [180, 100], [0, 150])
  await letGo()
  await list.getByText('The end').waitFor({ state: 'detached' })
  expect(await list.getByText('20', { exact: true }).count()).toBe(1)
})

test.each([
  ['en', -1],
  ['ar', 1],
])('fingers turn the pages in the reading direction (%s)', async (language, forward) => {
  const { page, example } = await open('pagers', language)
  const swipe = async (title: string, way: number) => {
    const { x, y, width, height } = (await example(title).locator('.overscroll-x-contain, .touch-pan-y').boundingBox())!
    const letGo = await drag(page, [x + width / 2, y + height / 2], [way * 0.7 * (width / 2), 0])
    await letGo()
  }
  const current = (title: string) => example(title).locator('div:not([inert]) > button:not([role=tab])')

  const tabs = example('TabPager')
  expect(await tabs.locator('[role=tabpanel] > button').allTextContents()).toEqual(['2'])
  await swipe('TabPager', forward)
  await tabs.getByRole('tab', { name: 'Tab 3', selected: true }).waitFor()
  await tabs.getByRole('tab', { name: 'Tab 1' }).tap()
  await expect.poll(() => current('TabPager').textContent()).toBe('1')
  expect(await tabs.locator('[role=tabpanel] > button').allTextContents()).toEqual(['1', '2', '3'])

  for (const [way, number] of [
    [forward, '3'],
    [forward, '1'],
    [-forward, '3'],
  ] as const) {
    await swipe('Carousel', way)
    await expect.poll(() => current('Carousel').textContent()).toBe(number)
  }
})

test('a sheet follows the finger, and closes when it is pulled down far or fast enough', async () => {
  const { page } = await open('sheets')
  const sheet = page.getByRole('dialog')
  const head = sheet.getByText('Pull to fetch more')
  const top = async () => (await head.boundingBox())!.y
  const stopped = 150

  for (const [distance, moved, closes] of [
    [10, 0, false],
    [200, 170, false],
    [350, 320, true],
  ] as const) {
    if (!(await sheet.count())) await page.getByRole('button', { name: 'sliding' }).tap()
    await head.click({ trial: true })
    const start = await top()
    const letGo = await drag(page, [180, 270], [0, distance])
    expect(Math.abs((await top()) - start - moved)).toBeLessThan(25)
    await page.waitForTimeout(stopped)
    await letGo()
    if (closes) await sheet.waitFor({ state: 'detached' })
  }
  await page.getByRole('button', { name: 'sliding' }).tap()
  await head.click({ trial: true })
  const letGo = await drag(page, [180, 270], [0, 200])
  await letGo()
  await sheet.waitFor({ state: 'detached' })
})

test('what one types in stands above the keyboard', async () => {
  const { page } = await open('sheets')
  await page.getByRole('button', { name: 'titled' }).tap()
  const field = page.getByRole('dialog').getByRole('textbox')
  await field.tap()
  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', { value: 500 })
    visualViewport!.dispatchEvent(new Event('resize'))
  })
  expect((await field.boundingBox())!.y).toBeLessThan(500)
  expect(await page.evaluate(() => scrollY)).toBe(0)
})

test('dates are chosen by finger and by key', async () => {
  const { page, example } = await open('pickers')
  const dates = example('Dates')
  const wheel = (name: string) => page.getByRole('spinbutton', { name })
  await dates.getByRole('button', { name: 'birthday' }).tap()
  await wheel('Month').getByText('March').tap()
  await expect.poll(() => wheel('Month').getAttribute('aria-valuetext')).toBe('March')
  expect(await wheel('Day').getAttribute('aria-valuetext')).toBe('31')
  await wheel('Month').press('ArrowDown')
  await wheel('Year').press('ArrowUp')
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await dates.getByText('30/04/1999').waitFor()
})

/** A red picture with a blue right half. */
const flag = () => {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 400, height: 200 })
  const context = canvas.getContext('2d')!
  for (const [x, color] of [
    [0, 'red'],
    [200, 'blue'],
  ] as const) {
    context.fillStyle = color
    context.fillRect(x, 0, 200, 200)
  }
  return canvas.toDataURL('image/png').split(',')[1]!
}
/** The colours of a picture's four corners. */
const corners = async (picture: Element) => {
  const bitmap = await createImageBitmap(picture as HTMLImageElement)
  const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!
  context.drawImage(bitmap, 0, 0)
  const [right, bottom] = [bitmap.width - 2, bitmap.height - 2]
  const colors = [
    [1, 1],
    [right, 1],
    [right, bottom],
    [1, bottom],
  ].map(([x, y]) => (context.getImageData(x!, y!, 1, 1).data[0]! > 99 ? 'red' : 'blue'))
  return [bitmap.width, bitmap.height, ...colors]
}

test('a picture is cut to a square and turned, and keeps its kind', async () => {
  const { page, example } = await open('pickers')
  await example('Pictures').getByRole('button').tap()
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Album' }).tap()
  const buffer = Buffer.from(await page.evaluate(flag), 'base64')
  await (await choosing).setFiles({ name: 'flag.png', mimeType: 'image/png', buffer })
  const confirm = page.getByRole('button', { name: 'Confirm' })
  await confirm.click({ trial: true })
  await page.getByRole('button', { name: 'Rotate' }).tap()
  await confirm.tap()
  const result = example('Pictures').getByAltText('flag.png')
  await example('Pictures').getByText('image/png').waitFor()
  expect(await result.evaluate(corners)).toEqual([200, 200, 'red', 'red', 'blue', 'blue'])
})
