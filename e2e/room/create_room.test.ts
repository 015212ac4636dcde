import { mkdtempSync, truncateSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { FileChooser } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'
import { waitForToast } from '../kit/wait_for_toast'
import { writePng } from '../kit/write_png'

/** An animated WebP file with two frames of one pixel. */
const film = Buffer.from(
  'UklGRoAAAABXRUJQVlA4WAoAAAACAAAAAAAAAAAAQU5JTQYAAAAAAAAAAABBTk1GJgAAAAAAAAAAAAAAAAAAAGQAAABW' +
    'UDhMDQAAAC8AAAAQBxAREYiI/gcAQU5NRiYAAAAAAAAAAAAAAAAAAABkAAAAVlA4TA0AAAAvAAAAEAcQERGIiP4HAA==',
  'base64',
)

/** A file above 10 MB. It is on the disk, because passing its content to the browser would take seconds. */
const heavy = join(mkdtempSync(join(tmpdir(), 'vomo-')), 'a.png')
writeFileSync(heavy, writePng(1, 1))
truncateSync(heavy, 10 * 2 ** 20 + 1)

/** Opens the sheet for a new room, as a user who has just signed up. */
async function openSheet(language: 'en' | 'ar' = 'en') {
  const tr = textIn(language)
  const login = { code: 'nadia', loginType: 7, passwd: '', smsCode: '', areaCode: '966' }
  const { uid } = await peer.as<{ uid: number }>(0, 'POST /oauth2/login', login)
  await peer.as(uid, 'POST /api/user/complete', { nick: 'Nadia', gender: 2 })
  const page = await open('/main', { uid, language })
  const button = (name: string) => page.getByRole('button', { name: tr(name), exact: true }).last()
  const tap = (name: string) => button(name).tap()
  const type = (name: string, text: string) =>
    page.getByRole('textbox', { name: tr(name), exact: true }).pressSequentially(text)
  const isShown = (text: string) => waitForToast(page, tr(text))
  const choose = async (picture: Parameters<FileChooser['setFiles']>[0]) => {
    await tap('Cover picture')
    const chooser = page.waitForEvent('filechooser')
    await tap('Album')
    await (await chooser).setFiles(picture)
  }
  const chooseAndCut = async () => {
    await choose('public/assets/images/appicon.webp')
    await button('Rotate').tap()
    await tap('Confirm')
  }
  await tap('Create room')
  return { page, button, tap, type, isShown, choose, chooseAndCut }
}

test.each([
  ['en', {}],
  ['ar', { lose: 'reply' }],
] as const)('a new user creates only one room, and enters it (%s, %j)', async (language, answer) => {
  const { page, button, tap, type, isShown, chooseAndCut } = await openSheet(language)
  await tap('Confirm')
  await isShown('You need to upload the room cover')
  await chooseAndCut()
  await page.locator('img[src*="/uploads/"]').waitFor()
  await tap('Confirm')
  await isShown('Please input the room name')
  await type('Room Title', 'A title that is far too long')
  await page.getByText('20/20').waitFor()
  await tap('Confirm')
  await isShown('Please input the room description')
  await type('Room Description', 'Come in')

  peer.script('/api/room/openRoom', answer)
  await button('Confirm').dblclick()
  await page.getByRole('heading', { name: 'A title that is far', exact: true }).waitFor()
  const requests = peer.requests('/api/room/openRoom').map(({ body }) => JSON.parse(body))
  const avatar = expect.stringMatching(/\/uploads\/.+\.webp$/)
  expect(requests).toEqual([{ title: 'A title that is far ', roomDesc: 'Come in', language, avatar }])
  expect((await fetch(requests[0].avatar)).headers.get('content-type')).toBe('image/webp')
})

test('animated and too large pictures are refused, and failed steps can be repeated', async () => {
  const { page, tap, type, isShown, choose, chooseAndCut } = await openSheet()
  await choose({ name: 'a.webp', mimeType: 'image/webp', buffer: film })
  await isShown('GIF images are not supported')
  await choose(heavy)
  await isShown('The image size cannot exceed 10MB')

  peer.script('/api/resource/header-upload-param', { code: 500 })
  for (const outcome of [
    page.getByText('Image upload failed, please try again'),
    page.locator('img[src*="/uploads/"]'),
  ]) {
    await chooseAndCut()
    await outcome.waitFor()
  }
  await type('Room Title', ' ')
  await type('Room Description', 'Come in')
  peer.script('/api/room/openRoom', { data: '' })
  await tap('Confirm')
  await isShown('Create room failed')
  peer.script('/api/room/openRoom', { lose: 'request' })
  await tap('Confirm')
  await isShown('No response from the server. Check whether it went through before you try again')
  peer.shiftClock(120_000) // until then, the server may still create the room
  await tap('Confirm')
  await page.getByRole('button', { name: 'Leave the room' }).waitFor()
  expect(peer.requests('/api/room/openRoom')).toHaveLength(3)
})
