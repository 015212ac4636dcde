// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { beforeEach, expect, test, vi } from 'vitest'
import { DressUpType } from '#/model/me/dress_up_type'
import { overlay } from '#/overlay/overlay'
import { editingParty } from '#/pages/game/party/plan_party'
import { vomoStoreDataProvider } from '#/pages/main/sub_pages/me/store/vomo_store_data'
import { vipInfoProvider } from '#/pages/main/sub_pages/me/vip/vip_info'
import { useSendOneGift } from '#/pages/room/voice_room/widgets/send_one_gift'
import { RoomApi } from '#/services/api/room_api'
import { UserApi } from '#/services/api/user_api'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { sendLuckyBag } from '#/services/room_manager/lucky_bag/send_lucky_bag'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { MINUTE } from '#/utils/time'

vi.mock('#/utils/wait', async (original) => ({
  ...(await original<object>()),
  wait: () => new Promise((resolve) => setTimeout(resolve, 200)),
}))

const [ANA, BEN] = [1001, 1002]
const FRAME = '/api/shop/prop/purchaseOnSaleProp'
const GIFT = '/api/gift/send'
const BAG = '/api/redPacket/push'
const PARTY = '/api/room/party/create'
const UNKNOWN = 'No response from the server. Check whether it went through before you try again'
const HELD_BACK = 'This may have gone through already. Check that, or try again in 2 minutes'
const toasts = () => overlay.state.toasts.map(({ content }) => content)
const sent = (path: string) => peer.requests(path).length
const untilSent = (path: string) => vi.waitFor(() => expect(sent(path)).toBe(1))
/** Interrupts everything that runs, like a reload or a restart. Stored data stays. */
const restart = () => authenticationUIDProvider().set(ANA)

async function buyFrame(uid?: number) {
  const store = vomoStoreDataProvider(DressUpType.avatarFrame)
  store.listen()
  const [item] = (await store.future).items
  return store.purchase(item!, item!.priceList[0]!, uid)
}
async function buyVip(uid?: number) {
  vipInfoProvider().listen()
  return vipInfoProvider().buyVip((await vipInfoProvider().future)!.grades[0]!, uid)
}
/** Sends a rose with the button in the bottom bar of a room. */
function giveRose(): Promise<void> {
  let send!: (giftId: number, price: number) => Promise<void>
  const Button = () => {
    ;[send] = useSendOneGift('500')
    return null
  }
  flushSync(() => createRoot(document.createElement('div')).render(<Button />))
  return send(101, 1)
}

beforeEach(async () => {
  overlay.state = { ...overlay.state, toasts: [] }
  await authenticationUIDProvider().future
  await peer.as(BEN, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  await peer.as(BEN, 'POST /api/room/mic/up', { roomId: '500', position: 1 }) // gifts need a receiver
})

test('an order without a response is held back for two minutes, all others go on at once', async () => {
  peer.script(FRAME, { lose: 'request' })
  const lost = buyFrame()
  await untilSent(FRAME)
  expect([await buyVip(), await buyFrame(BEN), toasts()]).toEqual([true, true, ['Success']])
  expect([await lost, toasts().at(-1)]).toEqual([false, UNKNOWN])

  expect([await buyFrame(), toasts().at(-1), sent(FRAME)]).toEqual([false, HELD_BACK, 2])
  peer.shiftClock(2 * MINUTE)
  await UserApi.getUserPurse() // the response updates the estimate of the server's clock
  expect(await buyFrame()).toBe(true)
})

test('an order without a response stays known after a gift and a sign-out', async () => {
  peer.script('/api/revenue/bill', { status: 503 }, 99)
  peer.script(FRAME, { lose: 'reply' })
  expect([await buyFrame(), toasts()]).toEqual([false, [UNKNOWN]])
  await giveRose()
  await AuthenticationController.logout()
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  expect([await buyFrame(), toasts().at(-1), sent(FRAME)]).toEqual([false, HELD_BACK, 1])
})

test('pop-ups wait only while a gift is being sent', async () => {
  peer.script(GIFT, { delay: 200 })
  const sending = giveRose()
  await untilSent(GIFT)
  expect(isGivingProvider().state).toBe(true)
  await sending
  expect(isGivingProvider().state).toBe(false)
})

test.each([
  ['a reload', 1],
  ['a link to another application', 2],
])('if the response arrives during %s, the number of orders is %i', async (cause, orders) => {
  peer.script(FRAME, { delay: 50 })
  const bought = buyFrame().catch(() => {})
  await untilSent(FRAME)
  dispatchEvent(new Event('beforeunload'))
  if (cause === 'a reload') await new Promise((resolve) => setTimeout(resolve, 100))
  else await bought
  await restart()
  await bought
  await buyFrame()
  expect(sent(FRAME)).toBe(orders)
})

test('another payment of the same price is not mistaken for a lucky bag or a present', async () => {
  peer.script(BAG, { lose: 'request' })
  peer.script('/api/vip/buy', { lose: 'request' })
  const orders = [
    sendLuckyBag({ roomId: '500', type: 0, gold: 1200, numberOfRecipients: 5, countdown: 60 }),
    buyVip(BEN),
  ]
  await Promise.all([untilSent(BAG), untilSent('/api/vip/buy')])
  await peer.as(ANA, 'POST /api/vip/buy', { gradeId: 1 }) // costs 1200, too
  expect(await Promise.all(orders)).toEqual([false, false])
})

test('an order without a response is found in the bill if the user owns the goods forever', async () => {
  const vip = (await UserApi.getVip())!.toJSON() as { userVipInfo: object }
  peer.script('/api/vip', { data: { ...vip, userVipInfo: { ...vip.userVipInfo, timeProtection: true } } }, 99)
  peer.script('/api/vip/buy', { lose: 'reply' })
  expect([await buyVip(), toasts()]).toEqual([true, ['Success']])
})

test('a party is created only once, even if the page is reloaded before the response', async () => {
  const plan = { cover: 'pictures/4', topic: 'Quiz', description: '', beginTime: 4e12, duration: 60, tags: [] }
  peer.script(PARTY, { delay: 100 })
  void editingParty(plan).catch(() => {})
  await untilSent(PARTY)
  await restart()
  expect([await editingParty(plan), toasts()]).toEqual([false, [HELD_BACK]])
  const planned = () => RoomApi.getRoomPartyList('500', false, 1)
  await vi.waitFor(async () => expect((await planned()).map(({ topic }) => topic)).toContain('Quiz'))
  expect(await editingParty({ ...plan, description: 'Bring a friend' })).toBe(true)
  expect([sent(PARTY), (await planned()).find(({ topic }) => topic === 'Quiz')?.description]).toEqual([
    1,
    'Bring a friend',
  ])
})

test('if a party gets no response, the user reads so, and other parties can be created at once', async () => {
  const plan = { cover: 'pictures/4', topic: 'Quiz', description: '', beginTime: 4e12, duration: 60, tags: [] }
  peer.script(PARTY, { lose: 'request' })
  expect([await editingParty(plan), await editingParty(plan), toasts()]).toEqual([false, false, [UNKNOWN, HELD_BACK]])
  expect(await editingParty({ ...plan, topic: 'Chess' })).toBe(true)
})

test('the gift button in the bottom bar doesn’t send the same gift again after a reload', async () => {
  peer.script(GIFT, { delay: 100 })
  void giveRose().catch(() => {})
  await untilSent(GIFT)
  await restart()
  await giveRose()
  expect([toasts(), sent(GIFT)]).toEqual([[HELD_BACK], 1])
})
