import { readFile } from 'node:fs/promises'
import type { Browser, BrowserContext, Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { encode } from '../../art/pag/pag'
import { startBrowser } from '../kit/chromium'
import { hostileFilms } from './hostile_films'
import type { stage } from './page'
import { serveStage } from './serve'
import { writeSvga } from './write_svga'

let server: Awaited<ReturnType<typeof serveStage>>
let browser: Browser
let context: BrowserContext
let page: Page
/** Responses of the file server by path, in order; the last one is repeated. `asked` lists the requested addresses. */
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
    const type = `${answer}`.startsWith('<svg') && { 'content-type': 'image/svg+xml' }
    const headers = { 'access-control-allow-origin': '*', ...type }
    await route.fulfill(typeof answer === 'number' ? { status: answer, headers } : { body: answer, headers })
  })
  page = await server.open(context)
  return () => context.close()
})

const show = (effects: Parameters<typeof stage.show>[0], at = page) =>
  at.evaluate((effects) => window.stage.show(effects), effects)
const ended = () => page.evaluate(() => window.stage.ended)
/** Waits until an effect has ended. The limit is below the 30 seconds after which a player gives up by itself. */
const untilEnded = () => page.waitForFunction(() => window.stage.ended.length > 0, null, { timeout: 25_000 })
const untilShown = (count = 1, at = page) =>
  at.waitForFunction((count) => window.stage.seen().filter(({ filled }) => filled > 0.02).length === count, count)
/** Waits long enough to notice a second report of the same end. */
const settle = () => page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 300)))

test.each([
  `demo/props/ember_entry.svga`,
  `demo/props/sports_car.mp4`,
  'assets/animations/combo_effect.pag',
  'assets/animations/bg_lucky_bag_open.mp4',
])('%s is drawn, reports its end once, and is removed', async (src) => {
  await show({ it: { src } })
  await untilShown()
  expect(await ended()).toEqual([])
  await untilEnded()
  await settle()
  expect(await ended()).toEqual([src])
  expect(await page.locator('canvas, video').count()).toBe(0)
})

test.each(['demo/props/royal_frame.svga', 'demo/props/sports_car.mp4'])(
  'with reduced motion, a loop of %s stands still',
  async (src) => {
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await show({ it: { src, loop: true } })
    await untilShown()
    await settle()
    const picture = await page.screenshot()
    await settle()
    expect(picture.equals(await page.screenshot())).toBe(true)
  },
)

test('a loop stands still while the application is in the background', async () => {
  const hide = (hidden: boolean) =>
    page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)
  await show({ it: { src: 'assets/animations/lottie_mic_wave.json', loop: true } })
  await untilShown()
  await hide(true)
  const picture = await page.screenshot()
  await settle()
  expect(picture.equals(await page.screenshot())).toBe(true)
  await hide(false)
  await expect.poll(async () => picture.equals(await page.screenshot())).toBe(false)
})

test('a Lottie layer shows only where its matte is bright', async () => {
  const still = { a: { k: [0, 0] }, p: { k: [0, 0] }, s: { k: [100, 100] }, r: { k: 0 }, o: { k: 100 } }
  const sheet = { ty: 1, sw: 100, sh: 100, ks: still, ip: 0, op: 60, st: 0, bm: 0 }
  const film = (matte: string) => {
    const layers = [
      { ...sheet, ind: 1, td: 1, sc: matte },
      { ...sheet, ind: 2, tt: 3, sc: '#ff0000' },
    ]
    return JSON.stringify({ v: '5.7.0', fr: 30, ip: 0, op: 60, w: 100, h: 100, assets: [], layers })
  }
  files = { 'dark.json': [film('#000000')], 'bright.json': [film('#ffffff')] }
  const blank = await page.screenshot()
  for (const [name, isBlank] of [
    ['dark', true],
    ['bright', false],
  ] as const) {
    await show({ it: { src: `http://files.test/${name}.json`, loop: true } })
    await page.locator('svg, canvas').waitFor({ state: 'attached' })
    await expect.poll(async () => blank.equals(await page.screenshot())).toBe(isBlank)
  }
})

const castle = await readFile(`peer/files/demo/gifts/castle.mp4`)
const broken = async (path: string, length: number) => (await readFile(path)).subarray(0, length)
test.each([
  ['missing.svga', 404],
  ['empty.svga', ''],
  ['page.svga', '<html>Sign in to this network</html>'],
  ['half.svga', await broken(`peer/files/demo/gifts/cake.svga`, 9000)],
  ['half.pag', await broken('public/assets/animations/combo_effect.pag', 900)],
  ['half.mp4', castle.subarray(0, 900)],
  ['spoilt.mp4', Buffer.from(castle).fill(7, 2000, 200_000)],
  ['other.mp4', Buffer.from('\0\0\0\x10ftypmp42\0\0\0\0')],
])('the broken file %s ends at once, and reports it only once', async (name, answer) => {
  files[name] = [answer]
  const src = `http://files.test/${name}`
  await show({ it: { src } })
  await untilEnded()
  await settle()
  expect(await ended()).toEqual([src])
})

/** Returns the file of a black square. */
const square = async (side: number, type = 'image/png') =>
  Buffer.from(
    await page.evaluate(
      async ([side, type]) => {
        const canvas = new OffscreenCanvas(side, side)
        canvas.getContext('2d')!.fillRect(0, 0, side, side)
        return [...new Uint8Array(await (await canvas.convertToBlob({ type })).arrayBuffer())]
      },
      [side, type] as const,
    ),
  )
const HUGE = 4200

test('a picture that would fill the memory isn’t decoded', async () => {
  const picture = await square(HUGE, 'image/webp')
  files['huge.webp'] = [picture]
  files['huge.pag'] = [Buffer.from(encode({ width: 100, height: 100, frames: 60, layers: [{ picture }] }))]
  const films = Object.keys(files).map((name) => `http://files.test/${name}`)
  await show(Object.fromEntries(films.map((src) => [src, { src, loop: true }])))
  await expect.poll(async () => (await ended()).toSorted()).toEqual(films.toSorted()) // a loop ends only when it fails
})

test('a film is drawn without those pictures that would fill the memory', async () => {
  const pictures = [await square(50), await square(HUGE)]
  const frames = (x: number) =>
    Array(20).fill({ alpha: 1, layout: { c: 50, d: 100 }, transform: { a: 1, d: 1, tx: x } })
  files['half.svga'] = [
    writeSvga({
      params: { width: 100, height: 100, fps: 20, frames: 20 },
      images: Object.fromEntries(pictures.map((picture, i) => [i, picture])),
      sprites: pictures.map((_, i) => ({ imageKey: `${i}`, frames: frames(50 * i) })),
    }),
  ]
  const assets = pictures.map((picture, i) => {
    const p = `data:image/png;base64,${picture.toString('base64')}`
    return { id: `${i}`, w: 50, h: 100, u: '', p, e: 1 }
  })
  const at = (x: number) => ({ a: { k: [0, 0] }, p: { k: [x, 0] }, s: { k: [100, 100] }, r: { k: 0 }, o: { k: 100 } })
  const layers = assets.map((_, i) => ({ ty: 2, refId: `${i}`, ind: i, ks: at(50 * i), ip: 0, op: 60, st: 0, bm: 0 }))
  files['half.json'] = [JSON.stringify({ v: '5.7.0', fr: 30, ip: 0, op: 60, w: 100, h: 100, assets, layers })]
  for (const name of Object.keys(files)) {
    await show({ [name]: { src: `http://files.test/${name}`, loop: true, className: 'size-100' } })
    await expect.poll(async () => (await page.evaluate(() => window.stage.seen()))[0]?.filled).toBeCloseTo(0.5, 1)
  }
})

test('an effect that is replaced or removed doesn’t report its end', async () => {
  const [first, second] = [`demo/gifts/cake.svga`, `demo/props/ember_entry.svga`]
  await show({ it: { src: first } })
  await untilShown()
  await show({ it: { src: second } })
  await untilEnded()
  await show({ it: { src: first } })
  await untilShown()
  await show({})
  await settle()
  expect(await ended()).toEqual([second])
})

test('films that play once have sound, and loops are silent', async () => {
  const src = `demo/gifts/galaxy.mp4`
  await show({ once: { src }, loop: { src, loop: true } })
  await untilShown(2)
  expect(
    await page.locator('video').evaluateAll((films: HTMLVideoElement[]) => films.map(({ muted }) => muted)),
  ).toEqual([false, true])
})

test('several players load a file only once, and it stays stored for later windows', async () => {
  files['cake.svga'] = [await readFile(`peer/files/demo/gifts/cake.svga`)]
  const cake = { src: 'http://files.test/cake.svga', loop: true }
  await show({ a: cake, b: cake, c: cake })
  await untilShown(3)
  const later = await server.open(context)
  await show({ a: cake }, later)
  await untilShown(1, later)
  expect(asked).toHaveLength(1)
})

test('a decoration that is removed at once is never loaded', async () => {
  files['frame.svga'] = [await readFile('peer/files/demo/props/royal_frame.svga')]
  const frame = { src: 'http://files.test/frame.svga', loop: true, loadDelay: 500 }
  await show({ a: frame })
  await show({})
  for (let i = 0; i < 2; i++) await settle()
  expect(asked).toEqual([])
  await show({ b: frame })
  await untilShown()
})

test('a broken file is loaded again, once for all players', async () => {
  files['cake.svga'] = ['<html>Sign in to this network</html>', await readFile(`peer/files/demo/gifts/cake.svga`)]
  const cake = { src: 'http://files.test/cake.svga', loop: true }
  await show({ a: cake, b: cake, c: cake })
  await untilShown(3)
  expect(asked).toHaveLength(2)
})

test('an SVGA frame is drawn with the scale, opacity, clip path and dashes of its file', async () => {
  const [red, green, blue] = [
    { a: 1, d: 1 },
    { b: 1, d: 1 },
    { c: 1, d: 1 },
  ]
  const square = (fill: object) => ({ type: 1, rect: { c: 10, d: 10 }, styles: { fill } })
  const at = (tx: number, ty: number, scale = 1) => ({ a: scale, d: scale, tx, ty })
  const line = {
    type: 0,
    path: { d: 'M0 5H40' },
    styles: { stroke: red, strokeWidth: 10, dash1: 10, dash2: 10, dash3: 5 },
  }
  const frames = [
    { shapes: [square(red)], transform: at(0, 0, 2) },
    { shapes: [square(green)], transform: at(10, 0), alpha: 0.5 },
    { shapes: [{ ...square(blue), transform: at(5, 0) }], transform: at(0, 20, 2), clipPath: 'M0 0H10V10H0Z' },
    { shapes: [line], transform: at(0, 40) },
  ]
  files['frame.svga'] = [
    writeSvga({
      params: { width: 100, height: 100, fps: 1, frames: 9 },
      sprites: frames.map((frame) => ({ imageKey: 'a', frames: [frame] })),
    }),
  ]
  await show({ it: { src: 'http://files.test/frame.svga' } })
  await untilShown()
  const colors = await page.locator('canvas').evaluate((view: HTMLCanvasElement) => {
    const copy = new OffscreenCanvas(view.width, view.height).getContext('2d')!
    copy.drawImage(view, 0, 0)
    const colorAt = (x: number, y: number) => copy.getImageData(x, y, 1, 1).data.join(' ')
    return {
      scaled: colorAt(5, 15),
      covered: colorAt(15, 5),
      clipped: [5, 15, 25].map((x) => colorAt(x, 25)),
      dashed: [2, 10, 20, 30].map((x) => colorAt(x, 45)),
    }
  })
  const [none, full] = ['0 0 0 0', '255 0 0 255']
  expect(colors).toEqual({
    scaled: full,
    covered: expect.stringMatching(/^12[78] 12[78] 0 255$/),
    clipped: [none, '0 0 255 255', none],
    dashed: [none, full, none, full],
  })
})

test('the layout of a VAP film is found behind a box with a 64-bit size', async () => {
  const box = Buffer.from('\0\0\0\x01free\0\0\0\0\0\0\0\x10')
  const layout = castle.indexOf('vapc') - 4
  files['castle.mp4'] = [Buffer.concat([castle.subarray(0, layout), box, castle.subarray(layout)])]
  await show({ it: { src: 'http://files.test/castle.mp4', loop: true } })
  await untilShown()
  expect(await page.locator('video').count()).toBe(0)
})

const magenta = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAkAAAAJCAIAAABv85FHAAAAEUlEQVR4nGP4z/AfF2IY5nIAceGhX62yF24AAAAASUVORK5CYII=',
  'base64',
)
test.each([
  ['assets/animations/pk_win.svga', 'avatar02'],
  ['assets/animations/big_rocket_fly_lv1.mp4', 'user'],
])('%s shows a picture that it is given', async (src, name) => {
  await context.route('http://files.test/picture', (route) =>
    route.fulfill({ body: magenta, contentType: 'image/png', headers: { 'access-control-allow-origin': '*' } }),
  )
  await show({ it: { src, loop: true, pictures: { [name]: 'http://files.test/picture' } } })
  await page.waitForFunction(() => window.stage.seen().some(({ magenta }) => magenta > 0.001))
})

test('a stored file is renewed when it expires, kept if that fails, and deleted when unused for a month', async () => {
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

test('stored values survive a restart, and are undefined if they are read as another type', async () => {
  await page.evaluate(() => window.stage.box.put('music', { songs: [1, 2] }))
  const later = await server.open(context)
  const read = () =>
    later.evaluate(async () => {
      const { box, kinds } = window.stage
      return [await box.get('music', kinds.jsonObject), await box.get('music', kinds.text)]
    })
  expect(await read()).toEqual([{ songs: [1, 2] }, undefined])
  await later.evaluate(() => window.stage.box.deleted('music'))
  expect(await read()).toEqual([undefined, undefined])
})

test('PAG films are drawn again after the phone has taken away their WebGL context', async () => {
  page.on('worker', (worker) =>
    worker.evaluate(() => {
      const { getContext } = OffscreenCanvas.prototype
      OffscreenCanvas.prototype.getContext = function (this: OffscreenCanvas, ...kind: [never]) {
        const context = getContext.apply(this, kind)
        if (context instanceof WebGLRenderingContext)
          addEventListener('lose', () => context.getExtension('WEBGL_lose_context')?.loseContext(), { once: true })
        return context
      } as typeof getContext
    }),
  )
  const src = 'assets/animations/default_ripple_wave.pag'
  await show({ one: { src, loop: true }, other: { src, loop: true } })
  await untilShown(2)
  for (const worker of page.workers()) await worker.evaluate(() => dispatchEvent(new Event('lose')))
  await untilShown(0)
  await untilShown(2)
})

test('small files that would take minutes or gigabytes end at once, and other films still play', async () => {
  files = Object.fromEntries(Object.values(hostileFilms).map((file, i) => [`${i}`, [file]]))
  await page.evaluate(() => {
    let last = performance.now()
    setInterval(() => {
      document.body.dataset.longest = `${Math.max(Number(document.body.dataset.longest ?? 0), performance.now() - last)}`
      last = performance.now()
    }, 20)
  })
  await show(Object.fromEntries(Object.keys(files).map((i) => [i, { src: `http://files.test/${i}` }])))
  const count = Object.keys(files).length
  await page.waitForFunction((count) => window.stage.ended.length === count, count, { timeout: 25_000 })
  expect(Number(await page.evaluate(() => document.body.dataset.longest))).toBeLessThan(3000)
  await show({ it: { src: 'demo/props/ember_entry.svga', loop: true } })
  await untilShown()
})
