import { expect, test } from 'vitest'
import { enterRoom, sit } from '../kit/enter_room'
import { peer } from '../kit/open'

const [ANA, BEN, DINA] = [1001, 1002, 1004]
const SEND = '/api/gift/send'
const coins = async (uid: number) => ((await peer.as(uid, 'GET /api/revenue/purse')) as { coin: number }).coin
const orders = () => peer.requests(SEND).map(({ body }) => JSON.parse(body))

test('a user sends a gift to one of the users on seats, and one more with each tap on the combo button', async () => {
  await sit(ANA, 0)
  await sit(DINA, 2)
  const page = await enterRoom(BEN)
  await page.getByRole('button', { name: 'Gifts' }).tap()
  const panel = page.getByRole('dialog', { name: 'Gifts' })
  await panel.getByRole('button', { name: 'Mint tea 20', exact: true }).tap()
  await panel.getByRole('button', { name: 'Dina' }).tap()
  await panel.getByText('Select (1)').waitFor()
  const { x, y } = (await panel.getByRole('button', { name: 'Send', exact: true }).boundingBox())!
  for (const pause of [100, 100, 600, 100, 600]) {
    await page.touchscreen.tap(x + 6, y + 16) // below the panel, a button sends another gift
    await page.waitForTimeout(pause)
  }
  await panel.waitFor({ state: 'detached' })
  expect(orders().map(({ giftId }) => giftId)).toEqual([104])

  const combo = page.getByRole('button', { name: 'Send', exact: true })
  for (let i = 0; i < 7; i++) await combo.tap()
  await expect.poll(async () => coins(BEN)).toBe(10_000 - 8 * 20)
  expect(orders().every(({ targetUids }) => `${targetUids}` === `${DINA}`)).toBe(true)
  await combo.waitFor({ state: 'detached' })
  expect(orders().reduce((count, { comboCount }) => count + comboCount, 0)).toBe(8)
})

test('one tap sends one gift, even if the browser repeats the request', async () => {
  await sit(ANA, 0)
  const page = await enterRoom(BEN)
  peer.script(SEND, { lose: 'connection' })
  await page.getByRole('button', { name: 'Gifts' }).tap()
  await page.getByRole('dialog', { name: 'Gifts' }).getByRole('button', { name: 'Send', exact: true }).tap()
  await page.getByRole('button', { name: 'Send', exact: true }).waitFor() // the combo button
  expect(await coins(BEN)).toBe(9999)
})

test('a gift is paid once if the response gets lost, and a user without enough coins keeps their choice', async () => {
  await sit(ANA, 0)
  const page = await enterRoom(BEN)
  const panel = page.getByRole('dialog', { name: 'Gifts' })
  const choose = async () => {
    await page.getByRole('button', { name: 'Gifts' }).tap()
    await panel.getByRole('tab', { name: 'Luxury' }).tap()
    await panel.getByRole('button', { name: /Diamond/ }).tap()
  }
  peer.script(SEND, { lose: 'reply' })
  await choose()
  await panel.getByRole('button', { name: 'Send', exact: true }).tap()
  await panel.waitFor({ state: 'detached' })
  expect([orders().length, await coins(BEN)]).toEqual([1, 10_000 - 1999])

  await choose()
  await panel.getByText('8001').waitFor()
  await panel.getByRole('button', { name: '1', exact: true }).tap()
  await page.getByRole('button', { name: '8', exact: true }).tap()
  await panel.getByRole('button', { name: 'Send', exact: true }).tap()
  await page.getByText('Not enough coins').waitFor()
  await page.keyboard.press('Escape')
  await panel.getByRole('button', { name: /Diamond.*x8/, pressed: true }).waitFor()
  expect(orders()).toHaveLength(1)
})

test('a gift flies to the seat of its receiver, also below a PK and in a wide window', async () => {
  await sit(ANA, 0)
  await sit(DINA, 2)
  const page = await enterRoom(BEN)
  await page.emulateMedia({ reducedMotion: 'no-preference' })
  await page.setViewportSize({ width: 1366, height: 640 })
  const pkUserList = [ANA, DINA].map((uid, i) => ({ uid, identity: i + 1, micIndex: i }))
  await peer.as(ANA, 'POST /api/room/pk/begin', { roomId: '500', duration: 3, pkUserList })
  await page.getByRole('region', { name: 'PK' }).waitFor()
  const miss = page.waitForFunction(() => {
    const flight = document
      .getAnimations()
      .find(({ effect }) => (effect as KeyframeEffect).target?.matches('img.size-48'))
    if (!flight) return
    flight.pause()
    flight.currentTime = 665 // just before its end at 666 ms
    const [gift, seat] = [(flight.effect as KeyframeEffect).target!, document.querySelector('[data-seat="2"]')!].map(
      (element) => element.getBoundingClientRect(),
    )
    flight.play()
    return {
      x: gift!.left + gift!.width / 2 - seat!.left - seat!.width / 2,
      y: gift!.top + gift!.height / 2 - seat!.top,
    }
  })
  const gift = { roomId: '500', giftId: 104, giftCount: 1, comboCount: 1, giftSource: 1, sendType: 1, comboId: '' }
  await peer.as(ANA, 'POST /api/gift/send', { ...gift, targetUids: [DINA] })
  const { x, y } = (await (await miss).jsonValue())!
  expect(Math.hypot(x, y)).toBeLessThan(10)
})
