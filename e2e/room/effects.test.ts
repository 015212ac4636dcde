import { expect, test } from 'vitest'
import { enterRoom, sit } from '../kit/enter_room'
import { peer } from '../kit/open'

const [ANA, BEN, KEMAL] = [1001, 1002, 1011]
const [ROSE, BALLOONS] = [101, 301]

interface Order {
  giftId: number
  giftCount?: number
  comboId?: string
}
/** Kemal sends a gift to Ana. */
const give = ({ giftId, giftCount = 1, comboId = '' }: Order) => {
  const order = { roomId: '500', giftId, giftCount, comboId, comboCount: 1, giftSource: 1, sendType: 1 }
  return peer.as<string>(KEMAL, 'POST /api/gift/send', { ...order, targetUids: [ANA] })
}

test('the notice of a gift counts up, a broken film delays no other, and the back key ends the films', async () => {
  await sit(ANA, 0)
  await sit(KEMAL, 1)
  const page = await enterRoom(BEN)
  const count = (total: number) => page.getByText(`${total}`, { exact: true }).first()
  const comboId = await give({ giftId: ROSE, giftCount: 20 })
  await count(20).waitFor()
  await give({ giftId: ROSE, giftCount: 30, comboId })
  await count(50).waitFor()

  await page.route('**/balloons.svga', (route) => route.fulfill({ body: 'broken' }), { times: 2 })
  await give({ giftId: BALLOONS })
  await give({ giftId: BALLOONS + 1 })
  const film = page.locator('.pointer-events-none > canvas')
  await film.waitFor()
  await film.waitFor({ state: 'detached' })

  for (let i = 0; i < 3; i++) await give({ giftId: BALLOONS + 1 })
  await film.waitFor()
  await page.goBack()
  await page.getByRole('dialog', { name: 'Leave the room' }).waitFor()
  expect(await film.count()).toBe(0)
})

test('a banner leads to its room, or to the switch that turns banners off', async () => {
  const page = await enterRoom(ANA)
  const announce = () =>
    peer.push('room', 'RegularJoyBannerEffectEvent', {
      userInfo: { uid: BEN, nick: 'Winner', gender: 1 },
      ...{ joyType: 1, gold: 1, winMultiple: 7, icon: '', effectUrl: '', nameCopywriting: { en: 'Fruit Party' } },
      roomId: '502',
    })
  const banner = page.getByRole('button', { name: 'Winner' })
  const button = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true })
  await page.getByText('Joined room').waitFor() // the page is complete after this
  await page.getByText('99.0K', { exact: true }).last().waitFor()
  announce()
  await banner.waitFor()
  await page.getByRole('button', { name: 'Leave the room' }).tap({ trial: true })
  await banner.tap()
  await button('Turn off the floating screen').tap()
  const floating = page.getByRole('switch', { name: 'Floating screen dynamic effects' })
  await floating.tap()
  announce()
  await expect.poll(() => floating.getAttribute('aria-checked')).toBe('false')
  await floating.tap()
  await button('Back').tap()
  await banner.waitFor({ state: 'detached' })
  await button('Confirm').tap()
  await expect.poll(() => peer.listeners('room:502')).toContain(ANA)
  expect(await banner.count()).toBe(0)

  await page.getByText('700', { exact: true }).last().waitFor() // the popularity of this room, not of the previous one
  const places = () => peer.requests('/api/resource/banner').filter(({ body }) => JSON.parse(body).roomId === '502')
  await expect.poll(places).toHaveLength(3)
})
