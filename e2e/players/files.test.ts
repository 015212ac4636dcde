import { readdirSync, readFileSync } from 'node:fs'
import { crc32 } from 'node:zlib'
import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBrowser } from '../kit/chromium'
import { hostileFilms } from './hostile_films'
import type { Choice } from './page'
import { serveStage } from './serve'

// Every file passes the same places: the picker, the preparation for the upload, the view of pictures, and the players.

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

interface Drawing {
  type?: string
  width?: number
  colorSpace?: 'srgb' | 'display-p3'
  /** Fills the picture with noise, so that it becomes a large file. */
  isLarge?: boolean
}

/** Draws a picture with four colours: red and green above, blue and yellow below. */
const draw = ({ type = 'image/jpeg', width = 60, colorSpace = 'srgb', isLarge = false }: Drawing = {}) =>
  page.evaluate(
    async ([type, width, colorSpace, isLarge]) => {
      const canvas = new OffscreenCanvas(width, width / 2)
      const context = canvas.getContext('2d', { colorSpace })!
      for (const [i, color] of ['#e00', '#0e0', '#00e', '#ee0'].entries()) {
        context.fillStyle = color
        context.fillRect(((i % 2) * width) / 2, (i >> 1) * (width / 4), width / 2, width / 4)
      }
      const picture = context.getImageData(0, 0, width, width / 2)
      if (isLarge) picture.data.forEach((value, i, all) => i % 4 < 3 && (all[i] = value + (Math.random() - 0.5) * 99))
      context.putImageData(picture, 0, 0)
      const bytes = new Uint8Array(await (await canvas.convertToBlob({ type })).arrayBuffer())
      return Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
    },
    [type, width, colorSpace, isLarge] as const,
  )

const number = (value: number, size: number) =>
  Array.from({ length: size }, (_, i) => String.fromCharCode((value >>> (8 * (size - 1 - i))) & 255)).join('')
const little = (value: number) => [...number(value, 4)].reverse().join('')
const tiff = (orientation: number) =>
  `MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0${String.fromCharCode(orientation)}\0\0\0\0\0\0Berlin`
/** Adds the metadata of a camera to a JPEG. `length` is the size of their segment. */
const taken = (jpeg: string, orientation = 1, length = 99) =>
  `${jpeg.slice(0, 2)}\xff\xe1${number(length, 2)}${`Exif\0\0${tiff(orientation)}`.padEnd(length - 2, '\0')}${jpeg.slice(2)}`
function withChunk(png: string, name: string, content: string): string {
  const chunk = `${name}${content}`
  const head = 33 // the signature and the first chunk, which contains the size
  return `${png.slice(0, head)}${number(content.length, 4)}${chunk}${number(crc32(Buffer.from(chunk, 'latin1')), 4)}${png.slice(head)}`
}
/** Adds metadata to a WebP that already has a long header. */
function described(webp: string): string {
  const flags = String.fromCharCode(webp.charCodeAt(20) | 8)
  const chunks = `${webp.slice(12, 20)}${flags}${webp.slice(21)}EXIF${little(tiff(1).length)}${tiff(1)}`
  return `RIFF${little(chunks.length + 4)}WEBP${chunks}`
}
const decoded = (text: string) => Buffer.from(text, 'base64').toString('latin1')

/** Pictures as phones, cameras and other programs write them. All must arrive as their sender sees them. */
const pictures: Record<string, () => string | Promise<string>> = {
  ...Object.fromEntries(
    [1, 2, 3, 4, 5, 6, 7, 8].map((turn) => [`orientation ${turn}.jpg`, async () => taken(await draw(), turn)]),
  ),
  'film behind the photo.jpg': async () => `${taken(await draw())}\0\0\0\x18ftypmp42Berlin`,
  'broken off.jpg': async () => taken(await draw({ width: 1600, isLarge: true }), 6).slice(0, -9999),
  'wide colours.jpg': async () => taken(await draw({ colorSpace: 'display-p3' })),
  'wide colours.png': () => draw({ type: 'image/png', colorSpace: 'display-p3' }),
  'large.jpg': async () => taken(await draw({ width: 1600, isLarge: true }), 8),
  'colours for printers.jpg': () =>
    decoded(
      '/9j/7gAOQWRvYmUAZAAAAAAA/9sAQwAQCwwODAoQDg0OEhEQExgoGhgWFhgxIyUdKDozPTw5Mzg3QEhcTkBEV0U3OFBtUVdfYmdoZz5NcXlwZHhcZWdj/8AAFAgAEAAQBEMRAE0RAFkRAEsRAP/EABYAAQEBAAAAAAAAAAAAAAAAAAgAB//EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAOBEMATQBZAEsAAD8A0Bn7P2gD+QCSH8gEQBAD+n//2Q==',
    ),
  'transparent.avif': () =>
    decoded(
      'AAAAHGZ0eXBhdmlmAAAAAG1pZjFhdmlmbWlhZgAAAXBtZXRhAAAAAAAAACFoZGxyAAAAAAAAAABwaWN0AAAAAAAAAAAAAAAAAAAAADRpbG9jAAAAAERAAAIAAQAAAAABlAABAAAAAAAAADEAAgAAAAABxQABAAAAAAAAABcAAAA4aWluZgAAAAAAAgAAABVpbmZlAgAAAAABAABhdjAxAAAAABVpbmZlAgAAAAACAABhdjAxAAAAAA5waXRtAAAAAAABAAAAr2lwcnAAAACKaXBjbwAAAAxhdjFDgSACAAAAABRpc3BlAAAAAAAAABAAAAAQAAAAEHBpeGkAAAAAAwgICAAAAAxhdjFDgQAcAAAAAA5waXhpAAAAAAEIAAAAOGF1eEMAAAAAdXJuOm1wZWc6bXBlZ0I6Y2ljcDpzeXN0ZW1zOmF1eGlsaWFyeTphbHBoYQAAAAAdaXBtYQAAAAAAAAACAAEDgQIDAAIEhAIFhgAAABppcmVmAAAAAAAAAA5hdXhsAAIAAQABAAAAUG1kYXQSAAoIOAz/20BDQaQyI0awmLk4AAUAAAT/xcV1/rJSHv4jQQPHPy0hl9mOcze4ycHYEgAKBRgM//lUMgxGYAAARDaL31aMvkA=',
    ),
  'converted photo.png': async () => withChunk(await draw({ type: 'image/png' }), 'eXIf', tiff(6)),
  'described.png': async () => withChunk(await draw({ type: 'image/png' }), 'tEXt', 'Place\0Berlin'),
  'described.webp': async () => described(await draw({ type: 'image/webp' })),
  'really a WebP.jpg': () => draw({ type: 'image/webp' }),
}
/** Files that only claim to be pictures. */
const others: Record<string, string> = {
  'really a HEIC.jpg': `\0\0\0\x18ftypheic\0\0\0\0mif1heic${'\0'.repeat(99)}`,
  'really a page.png': '<html>Sign in to this network</html>',
  'really a drawing.png': hostileFilms['a drawing that unfolds']!.toString('latin1'),
  'empty.jpg': '',
}
/** An animated GIF of two frames, which cover only its corner. */
const frame = '!\xf9\x04\0\x09\0\0\0,\0\0\0\0\x04\0\x04\0\0\x02\x04\x84\x8f\x09\x05\0'
const animation = (side: string) => `GIF89a${side}${side}\x80\0\0\xff\0\0\0\0\xff${frame}${frame};`

/** Animations that come with the player. */
const samples = 'node_modules/lottie-web/test/animations'

type Content = () => string | Promise<string>
const table: readonly (readonly [what: string, name: string, content: Content])[] = [
  ...Object.entries(hostileFilms).map(([name, file]) => ['harmless', name, () => file.toString('latin1')] as const),
  ...Object.entries(others).map(([name, content]) => ['refused', name, () => content] as const),
  ...Object.entries(pictures).map(([name, content]) => ['sent as it looks', name, content] as const),
  ['moving', 'animation.gif', () => animation('\x04\0')],
  ['still', 'animation of 64 MB for each frame.gif', () => animation('\0\x10')],
  ...readdirSync(samples)
    .filter((name) => name.endsWith('.json'))
    .map((name) => ['played', name, () => readFileSync(`${samples}/${name}`, 'latin1')] as const),
]

test.each(table)('%s: %s', async (what, name, content) => {
  const type = `image/${name.split('.')[1]?.replace('jpg', 'jpeg') ?? 'png'}`
  const choice: Choice = { name, type, content: await content() }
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
  const photo = await draw()
  const lengths = Array.from({ length: 255 }, (_, i) => 257 * (i + 1)) // each value of both bytes of the length
  const photos = lengths.map((length) => ({
    name: `${length}.jpg`,
    type: 'image/jpeg',
    content: taken(photo, 1, length),
  }))
  const chosen = await page.evaluate(async (photos) => (await window.stage.choose(photos)).length, photos)
  expect(chosen).toBe(lengths.length)
})
