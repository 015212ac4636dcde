import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { UploadParam } from '#/model/common/upload_param'
import { objectStorage } from '#/platform/object_storage'
import { open, peer } from './kit/open'
import { writePng } from './kit/write_png'
import { unfolding } from './players/hostile_films'

const [ANA, BEN, CHLOE] = [1001, 1002, 1003]
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const chatWith = (uid: number, me: number, before?: (page: Page) => Promise<unknown>) =>
  open(`/main/p2p-chat?target-u-i-d=${uid}&is-on-room=false`, { uid: me, ...(before && { before }) })

/** Returns the width divided by the height for each uploaded picture that is shown. */
const shapes = (page: Page) =>
  page
    .locator('img[data-loaded][src*="/uploads/"]')
    .evaluateAll((all) =>
      all.map((image) => (image as HTMLImageElement).naturalWidth / (image as HTMLImageElement).naturalHeight),
    )

/** Metadata of a camera: the photo was taken in Berlin. `orientation` tells how to turn it: 6 and 8 put it on its side. */
const metadata = (orientation: number) =>
  Buffer.from(
    `\xff\xe1\0\x36Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0${String.fromCharCode(orientation)}\0\0\0\0\0\0Taken in Berlin, at home`,
    'latin1',
  )

/** Draws a photo. With an `orientation`, it must be a JPEG, and gets the metadata of a camera. */
async function takePhoto(
  page: Page,
  width: number,
  height: number,
  type: string,
  orientation?: number,
): Promise<Buffer> {
  const text = await page.evaluate(
    async ([width, height, type]) => {
      const canvas = new OffscreenCanvas(width, height)
      canvas.getContext('2d')!.fillRect(0, 0, width / 2, height)
      const bytes = new Uint8Array(await (await canvas.convertToBlob({ type })).arrayBuffer())
      return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
    },
    [width, height, type] as const,
  )
  const photo = Buffer.from(text, 'base64')
  if (!orientation) return photo
  return Buffer.concat([photo.subarray(0, 2), metadata(orientation), photo.subarray(2)])
}

const frame = '!\xf9\x04\0\x09\0\0\0,\0\0\0\0\x04\0\x04\0\0\x02\x04\x84\x8f\x09\x05\0'
const animation = Buffer.from(`GIF89a\x04\0\x04\0\x80\0\0\xff\0\0\0\0\xff${frame}${frame}!\xfe\x06Berlin\0;`, 'latin1')

test('pictures of any size and type can be sent, and arrive upright, animated and without their location', async () => {
  const page = await chatWith(BEN, ANA)
  const files = {
    '48 megapixels.png': writePng(8064, 6048),
    'panorama.png': writePng(16_000, 3000),
    'screenshot.png': writePng(1080, 18_000),
    'moving.gif': animation,
    'upside down.jpg': await takePhoto(page, 600, 360, 'image/jpeg', 3),
    'on its right side.jpg': await takePhoto(page, 600, 300, 'image/jpeg', 6),
    'on its left side.jpg': await takePhoto(page, 500, 300, 'image/jpeg', 8),
    'web.webp': await takePhoto(page, 500, 200, 'image/webp'),
    'tiny.png': writePng(3, 1),
  }
  await button(page, 'More').last().tap()
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Album').tap()
  await (await chooser).setFiles(
    Object.entries(files).map(([name, buffer]) => ({
      name,
      buffer,
      mimeType: `image/${name.split('.')[1]!.replace('jpg', 'jpeg')}`,
    })),
  )
  const reader = await chatWith(ANA, BEN)
  const seen = async () => (await shapes(reader)).map((shape) => shape.toFixed(2)).sort()
  await expect.poll(seen).toEqual(['0.06', '0.50', '0.60', '1.00', '1.33', '1.67', '2.50', '3.00', '5.33'])

  const messages = await peer.as<{ element: { original: string } }[]>(BEN, 'RPC im/history', {
    userID: `${ANA}`,
    count: 9,
  })
  const stored = await Promise.all(
    messages.map(async ({ element }) =>
      Buffer.from(await (await fetch(element.original)).arrayBuffer()).toString('latin1'),
    ),
  )
  expect(stored.filter((file) => file.includes('Berlin'))).toEqual([])
  expect(stored.find((file) => file.startsWith('GIF'))!.split(frame)).toHaveLength(3)
})

/** Uploads a file as Ben. Returns its path without the extension. */
async function store(content: BlobPart, extension: string, type: string): Promise<string> {
  const { path, ...credentials } = (await peer.as(BEN, 'GET /api/resource/header-upload-param')) as UploadParam
  const file = new Blob([content], { type })
  await objectStorage.put({ path, ...credentials }, `${path}.${extension}`, file, new AbortController().signal)
  return path
}

test('an SVG that unfolds to a million shapes freezes no browser, whatever type the storage gives it', async () => {
  const path = await store(unfolding, 'svg', 'image/svg+xml')
  const asked = new Set<string>()
  /** Simulates a storage that serves files with the type that the uploader gave them, and resizes only bitmaps. */
  const before = (page: Page) =>
    page.route(`**/${path}.svg*`, (route) => {
      const isResized = route.request().url().includes('x-oss-process=image')
      asked.add(isResized ? 'resized' : 'whole')
      const headers = { 'access-control-allow-origin': '*' }
      return route.fulfill(isResized ? { status: 400 } : { body: unfolding, contentType: 'image/svg+xml', headers })
    })
  const address = `${peer.origin}/uploads/${path}.svg`
  const element = { type: 'image', thumbnail: address, original: address, width: 90, height: 90 }
  await peer.as(CHLOE, 'RPC im/receive', { from: `${BEN}`, element })
  const chat = await chatWith(BEN, CHLOE, before)
  await button(chat, 'Picture').locator('img[src$="ic_chat_defalut.webp"]').waitFor()
  expect([...asked]).toEqual(['resized'])
  await button(chat, 'Picture').tap()
  await chat.getByText('Load failed').waitFor()

  await peer.as(ANA, 'POST /api/vip/background', { uid: ANA, backgroundUrl: `${path}.svg` })
  const room = await open('/main', { uid: CHLOE, before })
  await room.getByText("Ana's room", { exact: true }).first().tap()
  await expect.poll(() => [...asked]).toEqual(['resized', 'whole']) // the background is loaded as a file
  await expect.poll(() => peer.listeners('room:500')).toContain(CHLOE)
  await peer.as(BEN, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  const harmless = await store(writePng(90, 180), 'png', 'image/png')
  for (const data of [`${path}.svg`, `${harmless}.png`])
    await peer.as(BEN, 'POST /api/room/msg/push', { roomId: '500', event: 'RoomScreenImageEvent', data })
  await expect.poll(() => shapes(room)).toEqual([0.5])
  await room.locator('img[src$="ic_chat_defalut.webp"]').waitFor() // shown instead of the SVG
})

test('a photo above the size limit is requested in a smaller size, and fails if it is still too large', async () => {
  const photos = [`${peer.origin}/uploads/resized`, `${peer.origin}/uploads/whole`]
  const page = await open(`/main/photo-preview?image-urls=${photos.join('&image-urls=')}`, {
    uid: ANA,
    before: (page) =>
      page.route('**/uploads/*', (route) => {
        const url = route.request().url()
        const asked = url.includes('resized') ? Number(/w_(\d+)/.exec(decodeURIComponent(url))![1]) : 1080
        const width = Math.min(asked, 1080)
        return route.fulfill({ body: writePng(width, Math.round((width * 18_000) / 1080)), contentType: 'image/png' })
      }),
  })
  await expect.poll(() => shapes(page)).toEqual([expect.closeTo(0.06)])
  await page.getByText('Load failed').waitFor({ state: 'attached' })
})
