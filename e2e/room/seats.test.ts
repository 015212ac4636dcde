import { expect, test } from 'vitest'
import { enterRoom, sit } from '../kit/enter_room'
import { peer } from '../kit/open'

const [owner, guest] = [1001, 1002]
const roomId = '500'

/** Opens a window in Ana's room. */
async function enter(uid: number) {
  const page = await enterRoom(uid)
  return {
    page,
    seat: (name: string) => page.locator('[data-seat]').and(page.getByRole('button', { name, exact: true })),
    choose: (name: string) => page.getByRole('dialog').getByRole('button', { name }).tap(),
  }
}

/** Returns how much of an element is visible and not cut off, from 0 to 1. */
const visibleShare = (view: Element) =>
  new Promise<number>((resolve) => {
    new IntersectionObserver(([seen]) => resolve(seen!.intersectionRatio)).observe(view)
  })

test('two users take, leave, lock and mute seats, and see each other’s changes at once', async () => {
  const [ana, ben] = [await enter(owner), await enter(guest)]
  await ben.seat('Ana').waitFor() // owners get a seat when they enter
  await ben.seat('Seat 3').dblclick()
  await ana.seat('Ben').waitFor()

  await ana.seat('Seat 4').tap()
  await ana.choose('Block the Mic')
  await ben.seat('Seat 4, Locked').tap()
  await ana.seat('Seat 2').tap()
  await ana.choose('Mute the Mic')
  await ben.seat('Seat 2, Muted').waitFor()
  await ana.seat('Seat 4, Locked').tap()
  await ana.choose('Unblock the Mic')

  await ben.seat('Seat 4').tap()
  await ana.seat('Seat 3').waitFor()
  await ben.seat('Ben').tap()
  await ben.choose('Leave the Mic')
  await ana.seat('Seat 4').waitFor()
  expect(peer.requests('/api/room/mic/up').map(({ body }) => JSON.parse(body).position)).toEqual([0, 2, 3])
})

test('a seat that the server refuses stays free, and can be taken later', async () => {
  const { page, seat } = await enter(guest)
  peer.script('/api/room/mic/up', { code: 500 })
  await seat('Seat 2').tap()
  await page.getByText('Failed to go on the microphone').waitFor()
  expect(await seat('Ben').count()).toBe(0)
  await seat('Seat 2').tap()
  await seat('Ben').waitFor()
})

test('a user who got a seat sees no error if only the response got lost', async () => {
  const { page, seat } = await enter(guest)
  peer.script('/api/room/mic/up', { lose: 'reply' })
  const isLost = page.waitForEvent('requestfailed')
  await seat('Seat 2').tap()
  await isLost
  await seat('Ben').waitFor()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  expect(await page.getByText('Failed to go on the microphone').count()).toBe(0)
})

test('waves show around a user who speaks, until the voice ends or is muted', async () => {
  await sit(1011, 0)
  const { page, seat } = await enter(guest)
  await seat('Kemal').waitFor()
  const wave = page.locator('.animate-mic-wave').first()
  for (const [volume, state] of [
    [120, 'visible'],
    [0, 'hidden'],
    [120, 'visible'],
  ] as const) {
    await expect.poll(() => peer.listeners(`voice:${roomId}`).length).toBe(1)
    peer.push(`voice:${roomId}`, 'speaking', { from: '1011', uid: 1011, volume })
    await wave.waitFor({ state })
  }
  await peer.as(1011, 'POST /api/room/mic/mute', { roomId, position: 0 })
  await seat('Kemal, Muted').waitFor()
  expect(await wave.count()).toBe(0)
})

test('an emoji shows on the seat of its sender, also above a game', async () => {
  await sit(1011, 0)
  const { page, seat } = await enter(guest)
  const [{ expressionInfoDTOS }] = await peer.as<[{ expressionInfoDTOS: object[] }]>(
    1011,
    'GET /api/expression/queryList',
  )
  const face = { event: 'RoomScreenExpressionEvent', data: JSON.stringify(expressionInfoDTOS[0]) }
  for (const status of [0, 1]) {
    peer.push(`room:${roomId}`, 'RoomLobbyStatusEvent', { status, lobbyType: 1 })
    await page
      .locator(`[data-seat].${status ? 'w-36' : 'size-60'}`)
      .first()
      .waitFor()
    await peer.as(1011, 'POST /api/room/msg/push', { roomId, ...face })
    const shown = seat('Kemal').locator('img').nth(1)
    await shown.waitFor()
    expect(await shown.evaluate(visibleShare)).toBeGreaterThan(0.97)
    await shown.waitFor({ state: 'detached' })
  }
})

test('a microphone that shows as muted is never open', async () => {
  await sit(1011, 0) // keeps the voice channel open
  const { page, seat } = await enter(guest)
  await page.evaluate(() => {
    const tracks = new Set<MediaStreamTrack>()
    const enabled = Object.getOwnPropertyDescriptor(MediaStreamTrack.prototype, 'enabled')!
    const moments: string[] = []
    let isMutedOnScreen = true
    const look = () => {
      isMutedOnScreen = !document.querySelector('[aria-label="Ben"]')
      check('drawn')
      requestAnimationFrame(look)
    }
    const check = (when: string) => {
      const isOpen = [...tracks].some((track) => track.enabled)
      if (isOpen && isMutedOnScreen) moments.push(`open though muted, ${when}`)
      else if (isOpen && moments.at(-1) !== 'open') moments.push('open')
      else if (!isOpen && moments.at(-1) !== 'silent') moments.push('silent')
    }
    Object.defineProperty(MediaStreamTrack.prototype, 'enabled', {
      ...enabled,
      set(isEnabled: boolean) {
        tracks.add(this)
        enabled.set!.call(this, isEnabled)
        check('set')
      },
    })
    look()
    Object.assign(window, { moments })
  })
  const moments = () => page.evaluate(() => (window as unknown as { moments: string[] }).moments)
  await seat('Seat 3').tap()
  await expect.poll(async () => (await moments()).at(-1)).toBe('open')
  const mute = (isMute: boolean) =>
    peer.as(guest, `POST /api/room/mic/${isMute ? 'mute' : 'unmute'}`, { roomId, position: 2 })
  for (const pause of [300, 30, 10, 3, 0, 17]) {
    await mute(true)
    await page.waitForTimeout(pause)
    await mute(false)
    await page.waitForTimeout(pause)
  }
  await expect.poll(async () => (await moments()).at(-1)).toBe('open')
  await mute(true)
  await seat('Ben, Muted').waitFor()
  expect(new Set(await moments())).toEqual(new Set(['silent', 'open']))
  expect((await moments()).at(-1)).toBe('silent')
})

test('the sheet with the gifts of a user shows their name above many supporters', async () => {
  const { page, seat } = await enter(owner)
  await seat('Ana').waitFor()
  const contributors = Array.from({ length: 30 }, (_, i) => ({
    uid: 2000 + i,
    nickName: `Fan ${i}`,
    charmValue: 99 - i,
  }))
  peer.script('/api/room/mic/charm/rank', { data: { charmValue: 99, contributors } })
  await page.getByRole('button', { name: 'Charm: 0' }).tap()
  const sheet = page.getByRole('dialog', { name: 'Charm: Ana' })
  await sheet.getByText('Fan 0', { exact: true }).waitFor()
  const isCut = (name: HTMLElement) => name.clientHeight < name.scrollHeight
  expect(await sheet.getByText('Ana', { exact: true }).evaluate(isCut)).toBe(false)
})
