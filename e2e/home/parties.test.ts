import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/** Returns the card of a party once the list has stopped moving. */
const party = async (page: Page, topic: string) => {
  const card = page.getByRole('listitem').filter({ hasText: topic })
  await expect.poll(async () => (await card.boundingBox())?.x).toBe(16)
  return card
}
/** Creates a photo of several megabytes. */
const photoOf = async (page: Page, width: number, height: number) => {
  const data = await page.evaluate(
    async ([width, height]) => {
      const canvas = new OffscreenCanvas(width, height)
      const context = canvas.getContext('2d')!
      for (let i = 0; i < 5000; i++) {
        context.fillStyle = `hsl(${(i * 137) % 360} 80% 50%)`
        context.fillRect((i * 7919) % width, (i * 104_729) % height, 60, 40)
      }
      const bytes = new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg', quality: 1 })).arrayBuffer())
      return Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
    },
    [width, height] as const,
  )
  return { name: 'photo.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(data, 'latin1') }
}
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).tap()
const openParties = async (uid: number, before = (_: Page): Promise<unknown> => Promise.resolve()) => {
  const page = await open('/main', { uid, before })
  await tab(page, 'Party')
  return page
}

test('a party is created only once, even if the upload of its picture fails and a response gets lost', async () => {
  const page = await openParties(1001)
  await button(page, 'Create Party').tap()
  const create = button(page, 'Create')
  await page.getByRole('textbox', { name: 'Topic' }).fill('Quiz')
  await page.getByRole('textbox', { name: 'Description' }).fill('Ten questions')
  expect(await create.isDisabled()).toBe(true)
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Cover picture').tap()
  const photo = await photoOf(page, 2400, 1800)
  await (await chooser).setFiles(photo)
  await button(page, '90 min').tap()

  peer.script('/api/resource/header-upload-param', { code: 1000 })
  await create.tap()
  await page.getByText('Image upload failed, please try again').waitFor()
  peer.script('/api/room/party/create', { lose: 'reply' })
  await create.tap()
  await page.getByText('Party created successfully').waitFor()
  await tab(page, 'New')
  const own = await party(page, 'Quiz')
  const { picUrl } = JSON.parse(peer.requests('/api/room/party/create')[0]!.body)
  const stored = await (await fetch(`${peer.origin}/uploads/${picUrl}`)).arrayBuffer()
  expect(stored.byteLength).toBeLessThan(photo.buffer.length / 4)
  expect(stored.byteLength).toBeGreaterThan(10_000)

  const guest = await openParties(1002)
  await tab(guest, 'New')
  const offered = await party(guest, 'Quiz')
  await offered.getByRole('button', { name: 'Remind', exact: true }).tap()
  await offered.getByRole('button', { name: 'Reminded', exact: true }).waitFor()
  expect(await offered.count()).toBe(1)

  await own.getByText('Ana').tap()
  await page.getByText('Followers (1)').waitFor()
  await button(page, 'More').tap()
  await button(page, 'Cancel Party').tap()
  await button(page, 'Confirm').tap()
  await page.getByText('Canceled', { exact: true }).waitFor()
  await button(page, 'Back').tap()
  await own.waitFor({ state: 'detached' })
})

test('a new party proposes the next full hour as its start, even after an hour has passed on the page', async () => {
  const page = await openParties(1001)
  await button(page, 'Create Party').tap()
  const start = page.getByRole('button', { name: /^Start time/ })
  const before = await start.innerText()
  await peer.shiftClock(3_600_000)
  await page.getByRole('button', { name: /^Choose tags/ }).tap() // the response brings the server's time
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm', exact: true }).tap()
  await expect.poll(() => start.innerText()).not.toBe(before)
})

test('a tap on a party enters its room if the party has begun since the list was loaded', async () => {
  const page = await openParties(1002)
  await tab(page, 'New')
  const birthday = await party(page, "Zoe's birthday")
  await peer.shiftClock(50 * 60_000)
  await birthday.getByText('Omar').tap()
  await page.getByRole('heading', { name: 'Treasure hunters' }).waitFor()
})

const planLateTalk = (beginTime: number) =>
  peer.as(1004, 'POST /api/room/party/create', {
    topic: 'Late talk',
    picUrl: `${peer.origin}/demo/covers/coffee.webp`,
    description: '',
    duration: 90,
    tagIdList: [],
    beginTime,
  })

test('a party in the list counts down to its start, and then moves to the running ones', async () => {
  await planLateTalk(Date.now() + 3.5 * 60_000)
  const page = await openParties(1002, (page) => page.clock.install())
  const pass = async (minutes: number) => {
    await peer.shiftClock(minutes * 60_000)
    await page.clock.fastForward(minutes * 60_000)
  }
  await tab(page, 'New')
  const talk = await party(page, 'Late talk')
  await pass(2)
  await talk.getByText(/Starts in [12] minute/).waitFor()
  await pass(2)
  await talk.getByText('Live').waitFor()
  await tab(page, 'Now')
  await party(page, 'Late talk')
})

test('users see the time of a party in their own time zone, over midnight and clock changes', async () => {
  await peer.shiftClock(Date.parse('2027-03-27T18:00Z') - Date.now())
  await planLateTalk(Date.parse('2027-03-28T00:30Z'))
  const places = [
    [1001, 'Asia/Riyadh', 'Tomorrow,03:30-05:00'],
    [1002, 'Asia/Jakarta', 'Today,07:30-09:00'],
    [1003, 'Europe/Berlin', 'Tomorrow,01:30-04:00'],
  ] as const
  for (const [uid, timezoneId, time] of places) {
    const before = async (page: Page) =>
      (await page.context().newCDPSession(page)).send('Emulation.setTimezoneOverride', { timezoneId })
    const page = await openParties(uid, before)
    await tab(page, 'New')
    expect((await (await party(page, 'Late talk')).innerText()).replace(/[\u2066\u2069]/g, '')).toContain(time)
  }
})
