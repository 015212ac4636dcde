import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

const inRiyadh = async (page: Page) => {
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 24.71, longitude: 46.68 })
}
/** Collects the page's camera and microphone tracks in `tracks`. */
const watchTracks = `{
  const devices = navigator.mediaDevices
  const ask = devices.getUserMedia.bind(devices)
  window.tracks = []
  devices.getUserMedia = async (wish) => {
    const stream = await ask(wish)
    tracks.push(...stream.getTracks())
    return stream
  }
}`
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()
const isShown = (page: Page, text: string) => page.getByText(text, { exact: true }).first().waitFor()

test('a user finds a moment on the map, likes it and comments on it, and its author sees the comment', async () => {
  const page = await open('/main', { uid: 1002, before: inRiyadh })
  await button(page, 'Map').tap()
  await button(page, 'Ana, Riyadh').waitFor() // only screen readers find this button; the map itself is a drawing
  const { width, height } = page.viewportSize()!
  await page.touchscreen.tap(width / 2, height / 2 - 40) // the pin's picture is above the place that it marks
  const like = page.getByRole('button', { name: /^Like/ })
  await expect.poll(() => like.getAttribute('aria-pressed')).toBe('false')
  await like.tap()
  await expect.poll(() => like.getAttribute('aria-pressed')).toBe('true')

  const field = page.getByPlaceholder('Say hi')
  peer.script('/invitation/comment', { code: 1000, message: 'Be kind' })
  await field.fill('What a view')
  await button(page, 'Send').tap()
  await isShown(page, 'Be kind')
  expect(await field.inputValue()).toBe('What a view')
  await button(page, 'Send').tap()
  await isShown(page, 'What a view')
  expect(await field.inputValue()).toBe('')

  const id = Number(JSON.parse(peer.requests('/invitation/comment').at(-1)!.body).invitationId)
  const author = await open(`/main/new-dynamic-detail?id=${id}`, { uid: 1001 })
  await isShown(author, 'What a view')
})

test('a user records a video, chooses a place, and posts it for one friend only', async () => {
  const page = await open('/main/new-dynamic-map', {
    uid: 1001,
    before: async (page) => {
      await inRiyadh(page)
      await page.addInitScript(watchTracks)
    },
  })
  await button(page, 'Camera').tap()
  await page.getByRole('radio', { name: 'Film' }).tap()
  const shoot = button(page, 'shooting button')
  await expect.poll(() => shoot.isEnabled()).toBe(true)
  const { x, y, width, height } = (await shoot.boundingBox())!
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  await page.waitForTimeout(1500) // the recording lasts as long as the button is held
  await page.mouse.up()
  const states = () => page.evaluate<string[]>('tracks.map((track) => track.readyState)')
  expect(await states()).toContain('live')
  await button(page, 'Confirm').tap()
  await page.getByRole('switch').waitFor()
  expect(await states()).not.toContain('live')

  await button(page, 'Old Harbour').tap()
  await page.getByRole('button', { name: /^Blue Lantern Café/ }).tap()
  await button(page, 'Blue Lantern Café, Old Harbour').waitFor()
  await page.getByRole('switch').tap()
  await button(page, 'Invitation').tap()
  await page.getByRole('button', { name: /^Jana/ }).tap()
  await page.getByRole('img', { name: 'Jana' }).waitFor()
  await button(page, 'Publish').tap()
  await isShown(page, 'The platform will review and approve it as soon as possible, please wait')
  const [sent] = peer.requests('/invitation/send').map(({ body }) => JSON.parse(body))
  expect(sent).toMatchObject({ type: 2, status: 0, targets: '1010', address: 'Blue Lantern Café, Old Harbour' })
  const film = await fetch(sent.material)
  expect(film.headers.get('content-type')).toMatch(/^video\/(mp4|webm)$/)
  expect((await film.arrayBuffer()).byteLength).toBeGreaterThan(10_000)

  const nearby = { pageNum: 1, pageSize: 100, longitude: 46.68, latitude: 24.71 }
  const seenBy = async (uid: number) => {
    const { list } = await peer.as<{ list: { material: string }[] }>(uid, 'GET /invitation/getMapList', nearby)
    return list.some(({ material }) => material === sent.material)
  }
  expect([await seenBy(1001), await seenBy(1010), await seenBy(1002)]).toEqual([true, true, false])
})

/** Lets the simulated camera focus, as those of phones can. */
const canFocus = `MediaStreamTrack.prototype.getCapabilities = () => ({
  focusMode: ['single-shot'],
  exposureCompensation: { min: -2, max: 2, step: 0.5 },
})
MediaStreamTrack.prototype.applyConstraints = async () => {}`

test('a double tap on the camera preview switches the camera, although the first tap already sets the focus', async () => {
  const page = await open('/main/new-dynamic-map', { uid: 1001, before: (page) => page.addInitScript(canFocus) })
  await button(page, 'Camera').tap()
  const picture = page.getByRole('button', { name: /camera preview$/ })
  const camera = () =>
    picture.locator('video').evaluate((video: HTMLVideoElement) => {
      const [track] = (video.srcObject as MediaStream).getVideoTracks()
      return track!.getSettings().deviceId
    })
  const first = await camera()
  await picture.dblclick()
  await expect.poll(camera).not.toBe(first)
})

test('if the search for a match fails, the user sees a message, and the search starts again', async () => {
  peer.script('/map/match', { status: 503 }, 3) // the client tries three times
  const page = await open('/main/dynamic-match?longitude=0&latitude=0', { uid: 1002, before: inRiyadh })
  await isShown(page, 'Network abnormality, please try again later')
  await page.evaluate(() => dispatchEvent(new Event('online'))) // otherwise the next search starts some seconds later
  await button(page, 'Go and have a look').waitFor()
})

const HOUR = 3_600_000
/** Sets the phone's time zone to this many hours east of UTC, without summer time. */
const east = (hours: number) => async (page: Page) => {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setTimezoneOverride', { timezoneId: `Etc/GMT-${hours}` })
}

test('moments are grouped by days in the user’s time zone, and the time of an activity is sent in UTC', async () => {
  const [riyadh, una] = [3 * HOUR, 1020]
  const midnight = Math.floor((Date.now() + riyadh) / (24 * HOUR)) * 24 * HOUR - riyadh
  const yesterday = midnight - 24 * HOUR
  for (const hours of [1.5, 14]) {
    const shift = yesterday + hours * HOUR - Date.now()
    peer.shiftClock(shift)
    const post = { type: 1, status: 1, material: '', targets: '', longitude: 46.7, latitude: 24.7, address: 'Riyadh' }
    await peer.as(una, 'POST /invitation/send', post)
    peer.shiftClock(-shift)
  }
  const day = new Date(yesterday + riyadh).toISOString().slice(0, 10)
  const page = await open('/main/dynamic-me', { uid: una, before: east(3) })
  await button(page, day).tap()
  await page.getByText(`${day} 01:30`).waitFor()
  await page.getByText(`${day} 14:00`).waitFor()

  await page.getByText(`${day} 01:30`).tap()
  await button(page, 'More').tap()
  await button(page, 'Delete').tap()
  await page.getByText(`${day} 01:30`).first().waitFor({ state: 'detached' })
  await button(page, 'Back').tap()
  await button(page, day).tap() // opens the only moment that is left
  await page.getByPlaceholder('Say hi').waitFor()
  await page.getByText(`${day} 14:00`).waitFor()

  const calendar = await open('/main/home_calendar', {
    uid: una,
    before: async (page) => {
      await inRiyadh(page)
      await east(3)(page)
    },
  })
  await button(calendar, 'Post').tap()
  const choosing = calendar.waitForEvent('filechooser')
  await button(calendar, 'Album').tap()
  await (await choosing).setFiles('public/assets/images/app_back.webp')
  await button(calendar, 'preview').waitFor()
  await button(calendar, 'Back').tap()
  await button(calendar, 'preview').waitFor({ state: 'detached' })
  await button(calendar, 'Post').tap() // the chosen pictures are still there
  await button(calendar, 'preview').waitFor()
  for (const which of ['Start Time', 'End Time']) {
    await calendar.getByRole('button', { name: which }).tap()
    await button(calendar, 'Confirm').tap() // first the day, then the time
    await button(calendar, 'Confirm').tap()
  }
  await button(calendar, 'Publish').tap()
  await isShown(calendar, 'The platform will review and approve it as soon as possible, please wait')
  const { stime } = JSON.parse(peer.requests('/invitation2/send')[0]!.body)
  expect(Math.abs(Date.parse(`${stime}Z`) - Date.now())).toBeLessThan(HOUR)
  await calendar
    .getByText(new Date(Date.parse(`${stime}Z`) + riyadh).toISOString().slice(11, 16))
    .first()
    .waitFor()
})
