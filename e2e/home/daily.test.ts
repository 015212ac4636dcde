import { expect, test } from 'vitest'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

const [ANA, BEN] = [1001, 1002]
const coins = async (uid: number) => (await peer.as<{ coin: number }>(uid, 'GET /api/revenue/purse')).coin

test('a user checks in, goes from a mission to a room, and gets the reward for it', async () => {
  const page = await open('', { uid: BEN })
  const dialog = page.getByRole('dialog')
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).tap()
  await page.getByRole('button', { name: 'Daily Check-in' }).tap()
  peer.script('/api/mission/sign', { lose: 'reply' })
  await press('Check In')
  await dialog.getByText('x30').waitFor()
  await press('OK')
  expect(await coins(BEN)).toBe(10_030)

  await dialog.getByRole('listitem').filter({ hasText: 'Make a present' }).getByRole('button').tap()
  await page.getByText('Joined room').waitFor()
  const [roomId] = peer.requests('/api/room/inRoom').map(({ body }) => JSON.parse(body).roomId)
  const gift = { giftId: 101, giftCount: 1, comboCount: 1, giftSource: 1, sendType: 1, comboId: '' }
  await peer.as(BEN, 'POST /api/gift/send', { ...gift, roomId, targetUids: [ANA] })
  const before = await coins(BEN)
  for (const name of ['Leave the room', 'Keep']) await page.getByRole('button', { name }).tap()
  const mission = dialog.getByRole('listitem').filter({ hasText: 'Make a present' })
  await mission.getByRole('button', { name: 'Claim' }).tap()
  await dialog.getByRole('heading', { name: 'Rewards have been claimed' }).waitFor()
  expect(await coins(BEN)).toBe(before + 30)
  await press('OK')
  await page.getByRole('button', { name: 'Daily Tasks' }).waitFor()
})

test.each(['continue', 'abort'] as const)(
  'a dialog waits for the picture behind its texts, and appears without it if it fails (%s)',
  async (end) => {
    const page = await open('', { uid: BEN })
    let answer = () => {}
    const held = new Promise<void>((resolve) => (answer = resolve))
    await page.route(/sign_up_\w*bg/, (route) => held.then(() => route[end]()))
    const background = page.waitForRequest(/sign_up_big_btn_bg/)
    const other = page.waitForRequest(/sign_up_chest/)
    await page.getByRole('button', { name: 'Daily Check-in' }).tap()
    expect(await Promise.race([background, other])).toBe(await background)
    await page.waitForTimeout(300) // longer than a dialog takes to open
    const opacity = () => page.evaluate(() => getComputedStyle(document.querySelector('[role=dialog]')!).opacity)
    expect(await opacity()).toBe('0')
    answer()
    await expect.poll(opacity).toBe('1')
  },
)

test('a ranking opens the profiles of its users, on its own page and in a room', async () => {
  const room = await enterRoom(BEN)
  await room.getByRole('button', { name: /^Contribution Ranking/ }).tap()
  const sheet = room.getByRole('dialog')
  await sheet.getByRole('tab', { name: 'Weekly', selected: true }).waitFor()
  await sheet.getByRole('tab', { name: 'Profit Rank' }).tap()
  await expect.poll(() => peer.requests('/api/rank/income/commonly').length).toBe(1)
  const second = sheet.locator('li:not([inert] li)').first().getByRole('button').first()
  const name = (await second.innerText()).split('\n')[1]!
  await second.tap()
  await room.getByRole('heading', { name }).waitFor()

  const page = await open('/main', { uid: ANA })
  const first = page.waitForRequest(/rank_item_|rank.commonly/)
  await page.getByRole('button', { name: 'Rank' }).tap()
  expect((await first).url()).toContain('commonly') // the data comes before the pictures
  const pictures = page.locator('main img[src^="assets/"]')
  const areLoaded = () => pictures.evaluateAll((all) => all.every((picture) => (picture as HTMLImageElement).complete))
  await expect.poll(areLoaded).toBe(true) // those below the screen, too
  await page.getByRole('tab', { name: 'Room' }).tap()
  await page.getByRole('button', { name: "Ana's room" }).first().tap()
  await page.getByRole('heading', { name: 'Ana' }).waitFor()
})
