import { readdirSync, readFileSync } from 'node:fs'
import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBrowser } from '../kit/chromium'
import { hostileFilms } from './hostile_films'
import { type Draw, oddPictures, typeOf, withCameraData } from './odd_pictures'
import { serveStage } from './serve'

// Each file goes through the whole application: the picker, the preparation for the upload, the chat, and the players.

let server: Awaited<ReturnType<typeof serveStage>>
let browser: Browser
let page: Page
beforeAll(async () => {
  server = await serveStage()
  browser = await startBrowser()
  page = await server.open(await browser.newContext())
  await page.evaluate(() => {
    let last = performance.now()
    setInterval(() => {
      const now = performance.now()
      document.body.dataset.longest = `${Math.max(Number(document.body.dataset.longest ?? 0), now - last)}`
      last = now
    }, 20)
  })
})
afterAll(async () => {
  await browser.close()
  await server.stop()
})

const draw: Draw = (drawing) => page.evaluate((drawing) => window.stage.draw(drawing), drawing)

/** Files that only claim to be pictures. */
const others: Record<string, string> = {
  'really a HEIC.jpg': `\0\0\0\x18ftypheic\0\0\0\0mif1heic${'\0'.repeat(99)}`,
  'really a page.png': '<html>Sign in to this network</html>',
  'really a drawing.png': hostileFilms['a drawing that unfolds']!.toString('latin1'),
  'really a text.jpg': '\xff\xd8 Hello',
  'empty.jpg': '',
}
/** A frame of a GIF, with 4 × 4 pixels. */
const frame = '!\xf9\x04\0\x09\0\0\0,\0\0\0\0\x04\0\x04\0\0\x02\x04\x84\x8f\x09\x05\0'
/** Returns an animated GIF with two small frames. `side` is its width and height, in two bytes. */
const animation = (side: string) => `GIF89a${side}${side}\x80\0\0\xff\0\0\0\0\xff${frame}${frame};`

/** Animations that come with the player. */
const samples = 'node_modules/lottie-web/test/animations'

type Content = () => string | Promise<string>
const table: readonly (readonly [what: string, name: string, content: Content])[] = [
  ...Object.entries(hostileFilms).map(([name, file]) => ['harmless', name, () => file.toString('latin1')] as const),
  ...Object.entries(others).map(([name, content]) => ['refused', name, () => content] as const),
  ...Object.entries(oddPictures(draw)).map(([name, content]) => ['sent as it looks', name, content] as const),
  ['moving', 'animation.gif', () => animation('\x04\0')],
  ['still', 'animation of 64 MB for each frame.gif', () => animation('\0\x10')],
  ...readdirSync(samples)
    .filter((name) => name.endsWith('.json'))
    .map((name) => ['played', name, () => readFileSync(`${samples}/${name}`, 'latin1')] as const),
]

test.each(table)('%s: %s', async (what, name, content) => {
  const choice = { name, type: typeOf(name), content: await content() }
  const { plain, sent, hasMetadata } = await page.evaluate((choice) => window.stage.pass(choice), choice)
  expect(hasMetadata).toBe(false)
  expect(Number(await page.evaluate(() => document.body.dataset.longest))).toBeLessThan(3000)
  if (what === 'refused') expect([sent, plain]).toEqual([undefined, {}])
  if (what === 'sent as it looks') {
    expect(plain.chat).toMatch(/1/)
    expect([sent?.chat, sent?.background, plain.background]).toEqual(Array(3).fill(plain.chat))
  }
  if (what === 'played') expect(plain.player).toMatch(/canvas|div/)
  if (what === 'moving') expect([plain.player, sent?.player]).toEqual(['img', 'img'])
  if (what === 'still') expect([plain.player, sent?.player]).toEqual(['canvas', 'canvas'])
})

test('a photo can be chosen, however long its metadata is', async () => {
  const photo = await draw({})
  const lengths = Array.from({ length: 255 }, (_, i) => 257 * (i + 1)) // each value of both bytes of the length
  const photos = lengths.map((length) => ({
    name: `${length}.jpg`,
    type: 'image/jpeg',
    content: withCameraData(photo, 1, length),
  }))
  const chosen = await page.evaluate(async (photos) => (await window.stage.choose(photos)).length, photos)
  expect(chosen).toBe(lengths.length)
})

test('of several photos, only one is decoded at a time', async () => {
  const name = 'converted photo.png'
  const photos = Array(4).fill({ name, type: typeOf(name), content: await oddPictures(draw)[name]!() })
  const counts = await page.evaluate(async (photos) => {
    const decode = window.createImageBitmap
    const counts: number[] = []
    let count = 0
    window.createImageBitmap = async (...source: unknown[]) => {
      counts.push(++count)
      const picture: ImageBitmap = await decode(...(source as [Blob]))
      const close = () => {
        count--
        ImageBitmap.prototype.close.call(picture)
      }
      return Object.assign(picture, { close })
    }
    const { choose, prepareForUpload } = window.stage
    await Promise.all((await choose(photos)).map((photo) => prepareForUpload(photo)))
    window.createImageBitmap = decode
    return counts
  }, photos)
  expect(counts).toEqual([1, 1, 1, 1])
})
