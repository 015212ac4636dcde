// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { beforeEach, expect, test, vi } from 'vitest'
import { DressUpType } from '#/model/me/dress_up_type'
import { CancelledError, overlay } from '#/overlay/overlay'
import { editingParty } from '#/pages/game/party/plan_party'
import { vomoStoreDataProvider } from '#/pages/main/sub_pages/me/store/vomo_store_data'
import { vipInfoProvider } from '#/pages/main/sub_pages/me/vip/vip_info'
import { createRoom } from '#/pages/room/voice_room/vomo_create_room_page'
import { useSendOneGift } from '#/pages/room/voice_room/widgets/send_one_gift'
import { RoomApi } from '#/services/api/room_api'
import { UserApi } from '#/services/api/user_api'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { sendLuckyBag } from '#/services/room_manager/lucky_bag/send_lucky_bag'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer, signInAs } from '#/testing/test_peer'
import { MINUTE } from '#/utils/time'

vi.mock('#/utils/wait', async (original) => ({
  ...(await original<object>()),
  wait: () => new Promise((resolve) => setTimeout(resolve, 200)),
}))

const BEN = 1002
const FRAME = '/api/shop/prop/purchaseOnSaleProp'
const GIFT = '/api/gift/send'
const BAG = '/api/redPacket/push'
const PARTY = '/api/room/party/create'
const ROOM = '/api/room/openRoom'
const UNKNOWN = 'No response from the server. Check whether it went through before you try again'
const HELD_BACK = 'This may have gone through already. Check that, or try again in 2 minutes'
const toasts = () => overlay.state.toasts.map(({ content }) => content)
const sent = (path: string) => peer.requests(path).length
const untilSent = (path: string) => vi.waitFor(() => expect(sent(path)).toBe(1))
/** Interrupts everything that runs, like a reload or a restart. Stored data stays. */
const restart = () => authenticationUIDProvider().set(authenticationUIDProvider().value!)

/**
 * Places an order, and restarts the application before the response. Returns a function that lets the request arrive at
 * the server after all.
 */
async function interrupt(path: string, order: () => Promise<unknown>) {
  peer.script(path, { delay: 30_000, lose: 'request' })
  void order().catch(() => {})
  await untilSent(path)
  await restart()
  return () => peer.as(authenticationUIDProvider().value!, `POST ${path}`, JSON.parse(peer.requests(path)[0]!.body))
}

async function buyFrame(uid?: number) {
  const store = vomoStoreDataProvider(DressUpType.avatarFrame)
  store.listen()
  const [item] = (await store.future).items
  return store.purchase(item!, item!.priceList[0]!, uid)
}
async function buyVip() {
  vipInfoProvider().listen()
  return vipInfoProvider().buyVip((await vipInfoProvider().future)!.grades[0]!)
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
const sendBag = () => sendLuckyBag({ roomId: '500', type: 0, gold: 1200, numberOfRecipients: 5, countdown: 60 })
const planParty = (description: string, topic = 'Quiz') =>
  editingParty({ cover: 'pictures/4', topic, description, beginTime: 4e12, duration: 60, tags: [] })

beforeEach(async () => {
  overlay.state = { ...overlay.state, toasts: [] }
  await authenticationUIDProvider().future
  await peer.as(BEN, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  await peer.as(BEN, 'POST /api/room/mic/up', { roomId: '500', position: 1 }) // gifts need a receiver
})

test('an order without a response is held back for two minutes, but other orders can be placed', async () => {
  peer.script(FRAME, { lose: 'request' })
  expect([await buyFrame(), await buyFrame(), toasts()]).toEqual([false, false, [UNKNOWN, HELD_BACK]])
  expect([await buyVip(), await buyFrame(BEN), toasts().at(-1)]).toEqual([true, true, 'Success'])
  expect([await buyFrame(), sent(FRAME)]).toEqual([false, 2])
  peer.shiftClock(2 * MINUTE)
  await UserApi.getUserPurse() // the response updates the estimate of the server's clock
  expect(await buyFrame()).toBe(true)
})

test('an order without a response is still held back after a sign-out, and the phone stores only a digest of it', async () => {
  peer.script('/api/revenue/bill', { status: 503 }, 99)
  peer.script(FRAME, { lose: 'reply' })
  expect([await buyFrame(), toasts()]).toEqual([false, [UNKNOWN]])
  await giveRose()
  await AuthenticationController.logout()
  const stored = Object.keys(localStorage).filter((key) => key.includes('order'))
  expect(stored).toEqual([expect.stringMatching(/^vomo\.open_order_1001_[0-9a-f]{32}$/)])
  await AuthenticationController.loginWithPassword('966', '5550002', '123456')
  expect([await buyFrame(), sent(FRAME)]).toEqual([true, 2])
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  expect([await buyFrame(), toasts().at(-1), sent(FRAME)]).toEqual([false, HELD_BACK, 2])
})

test('an order isn’t sent if another user signs in while the bill is loading', async () => {
  peer.script('/api/revenue/bill', { delay: 30_000 })
  const order = sendBag()
  await untilSent('/api/revenue/bill')
  await authenticationUIDProvider().set(BEN)
  await expect(order).rejects.toBeInstanceOf(CancelledError)
  expect(sent(BAG)).toBe(0)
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
  ['an avatar frame', FRAME, buyFrame],
  ['a lucky bag', BAG, sendBag],
  ['a gift of the button in the bottom bar', GIFT, giveRose],
])('%s is not ordered again after a reload', async (_, path, order) => {
  await interrupt(path, order)
  await order()
  expect([toasts(), sent(path)]).toEqual([[HELD_BACK], 1])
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

const plannedParty = async () =>
  (await RoomApi.getRoomPartyList('500', false, 1)).find(({ topic }) => topic === 'Quiz')?.description
const ownRoom = async () => {
  const { roomId } = (await UserApi.getMyUserInfo()).userBaseInfo
  return (await RoomApi.getRoomInfo(roomId!))?.detailInfo.roomDesc
}
const openRoom = (roomDesc: string) => createRoom({ avatar: 'pictures/4', title: 'Quiz', roomDesc })
test.each([
  ['party', PARTY, planParty, plannedParty],
  ['room', ROOM, openRoom, ownRoom],
])('a %s that is created after a reload is changed by the next attempt', async (what, path, create, description) => {
  if (what === 'room') {
    const account = { code: 'noor', loginType: 7, passwd: '', smsCode: '', areaCode: '' }
    signInAs((await peer.as<{ uid: number }>(0, 'POST /oauth2/login', account)).uid)
    await authenticationUIDProvider().future
  }
  const arrive = await interrupt(path, () => create('Welcome'))
  expect([await create('Welcome'), toasts()]).toEqual([what === 'room' ? null : false, [HELD_BACK]])
  await arrive()
  expect(await description()).toBe('Welcome')
  expect(await create('Bring a friend')).toBeTruthy()
  expect([await description(), sent(path)]).toEqual(['Bring a friend', 1])
})

test('if creating a party gets no response, the user is told so, and can create other parties at once', async () => {
  peer.script(PARTY, { lose: 'request' })
  expect([await planParty(''), await planParty(''), toasts()]).toEqual([false, false, [UNKNOWN, HELD_BACK]])
  peer.script(PARTY, { lose: 'reply' })
  expect(await planParty('', 'Chess')).toBe(true)
})
