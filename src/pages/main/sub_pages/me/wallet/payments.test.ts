// @vitest-environment jsdom
import { isDeepStrictEqual } from 'node:util'
import { beforeEach, expect, test, vi } from 'vitest'
import { DressUpType } from '#/model/me/dress_up_type'
import { CancelledError, overlay } from '#/overlay/overlay'
import { aristocracyDataProvider } from '#/pages/main/sub_pages/me/aristocracy/aristocracy_data'
import { vomoStoreDataProvider } from '#/pages/main/sub_pages/me/store/vomo_store_data'
import { Ban, vipInfoProvider } from '#/pages/main/sub_pages/me/vip/vip_info'
import { UserApi } from '#/services/api/user_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { diamondsToUsd } from '#/services/payment/me_wallet_proportion'
import { paymentProvider } from '#/services/payment/payment'
import { wallerGoldenDataProvider } from '#/services/payment/waller_golden_data'
import { sendLuckyBag } from '#/services/room_manager/lucky_bag/send_lucky_bag'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { peer, signInAs } from '#/testing/test_peer'
import { MINUTE } from '#/utils/time'

/** Functions to run when the code waits for this number of milliseconds. The waiting time itself is skipped. */
const meanwhile = vi.hoisted(() => new Map<number, () => unknown>())
vi.mock('#/utils/wait', async (original) => ({
  ...(await original<object>()),
  wait: async (time: number) => {
    await new Promise((resolve) => setTimeout(resolve, 2))
    await meanwhile.get(time)?.()
  },
}))

const [ANA, CHLOE, LEA, ZOE] = [1001, 1003, 1012, 1023]
interface Purse {
  coin: number
  diamond: number
  usd: number
  goldenTicket: number
}
const ledger = async () => ({ ...((await peer.as(CHLOE, 'GET /api/revenue/purse', {})) as Purse) })
const toasts = () => overlay.state.toasts.map(({ content }) => content)

const page = { totalSize: 1, totalPage: 1, currentPage: 1, pageSize: 20 }

beforeEach(() => {
  signInAs(CHLOE)
  overlay.state = { ...overlay.state, toasts: [] }
  meanwhile.clear()
})

async function openStore() {
  const store = vomoStoreDataProvider(DressUpType.avatarFrame)
  store.listen()
  const [item] = (await store.future).items
  return { store, item: item!, week: item!.priceList[0]! }
}

/** Returns every way to spend or get something, each with the path of its request and its effect on the balance. */
async function waysToPay() {
  const { store, item, week } = await openStore()
  const dealer = wallerGoldenDataProvider()
  dealer.listen()
  const goods = '/api/shop/prop/purchaseOnSaleProp'
  const way = (path: string, change: Partial<Purse>, pay: () => Promise<unknown>) => ({ path, change, pay })
  return [
    way('/store/buy', { coin: 700 }, () => paymentProvider().buyConsumable('coins_700')),
    way(goods, { coin: -week.price }, () => store.purchase(item, week)),
    way(goods, { coin: -week.price }, () => store.purchase(item, week, ANA)),
    way('/api/revenue/purse/currency/switch', { diamond: -1000, usd: 200 }, () => diamondsToUsd(2, 500)),
    way('/api/coin/dealer/present', { goldenTicket: -7 }, () =>
      dealer.goldenToCoin({ targetUid: ANA, goldenTicketNum: 7 }, 100),
    ),
    way('/api/coin/dealer/transfer', { goldenTicket: -5 }, () =>
      dealer.dealerTransfer({ targetUid: LEA, goldenTicketNum: 5 }),
    ),
  ]
}

test('with random network faults, orders are booked at most once, and the user sees the real outcome', async () => {
  let seed = 20_270_101
  const pick = <T>(list: readonly T[]): T => {
    seed = (seed * 48_271) % 2_147_483_647
    return list[seed % list.length]!
  }
  const faults = [
    { lose: 'reply' },
    { lose: 'reply' },
    { lose: 'request' },
    { status: 503 },
    { delay: 5 },
    { code: 1000, message: 'Not now' },
  ] as const
  const screen = meWallerDataProvider()
  screen.listen()
  const ways = await waysToPay()
  const expected = await ledger()
  const before = { ...expected }
  let booked = 0
  for (let round = 0; round < 200; round++) {
    peer.shiftClock(2 * MINUTE) // an order without an outcome is no longer held back
    overlay.state = { ...overlay.state, toasts: [] }
    const { path, change, pay } = pick(ways)
    const asked = peer.requests(path).length
    peer.script(path, pick(faults))
    if (pick([true, false, false])) peer.script('/api/revenue/bill', pick(faults))
    const taps = pick([1, 2, 3])
    // The same user buys something else in another window.
    const other = expected.coin > 5000 ? pick([0, 0, 600]) : 0
    const outcomes = await Promise.all([
      ...Array.from({ length: taps }, pay),
      other && peer.as(CHLOE, 'POST /api/shop/prop/purchaseOnSaleProp', { id: 302, day: 7 }).then(() => undefined),
    ])
    expected.coin -= other
    const now = await ledger()
    const isUnknown = toasts().includes(UNKNOWN) && !isDeepStrictEqual(now, expected)
    if (isUnknown || outcomes.some(Boolean)) {
      booked++
      for (const [currency, amount] of Object.entries(change)) expected[currency as keyof Purse] += amount
    }
    expect({ round, path, ...now }).toEqual({ round, path, ...expected })
    expect(peer.requests(path).length - asked).toBeLessThanOrEqual(1)
  }
  expect(booked).toBeGreaterThan(60)
  expect(expected).not.toEqual(before)
  await vi.waitFor(() => expect(screen.value).toMatchObject({ coin: expected.coin, diamond: expected.diamond }))
}, 60_000)

test('a user who stops waiting for a payment can’t pay twice, and still sees the outcome', async () => {
  const { store, item, week } = await openStore()
  const path = '/api/shop/prop/purchaseOnSaleProp'
  peer.script(path, { delay: 150 })
  const buying = store.purchase(item, week)
  await vi.waitFor(() => expect(peer.requests(path)).toHaveLength(1))
  overlay.state.loading!.cancel!()
  expect(await Promise.all([store.purchase(item, week), buying])).toEqual([true, true])
  expect(toasts()).toEqual(['Purchase successful'])
  expect(peer.requests(path)).toHaveLength(1)
})

const GOODS = '/api/shop/prop/purchaseOnSaleProp'
const UNKNOWN = 'No response from the server. Check whether it went through before you try again'
const HELD_BACK = 'This may have gone through already. Check that, or try again in 2 minutes'
const present = { targetUid: CHLOE, goldenTicketNum: 3, remark: '' }
const gift = {
  roomId: '500',
  giftId: 103,
  giftCount: 1,
  comboCount: 1,
  giftSource: 1,
  sendType: 1,
  comboId: '',
  targetUids: [ANA],
}
const giveOften = async (times: number) => {
  for (let i = 0; i < times; i++) await peer.as(CHLOE, 'POST /api/gift/send', gift)
}
test.each<[string, (id: number) => unknown, boolean, string]>([
  [
    'the order is booked a little later',
    (id) => peer.as(CHLOE, `POST ${GOODS}`, { id, day: 7 }),
    true,
    'Purchase successful',
  ],
  [
    'a long combo of gifts may hide the order',
    async (id) => {
      await peer.as(CHLOE, `POST ${GOODS}`, { id, day: 7 })
      await giveOften(45)
    },
    false,
    UNKNOWN,
  ],
  [
    'there is an income of the same amount',
    () => peer.as(LEA, 'POST /api/coin/dealer/present', present),
    false,
    UNKNOWN,
  ],
])('after a lost response, the user is told what the bill shows: %s', async (_, happen, isBooked, told) => {
  const { store, item, week } = await openStore()
  expect(week).toMatchObject({ day: 7, price: 300 })
  peer.script(GOODS, { status: 504 })
  meanwhile.set(3000, () => happen(item.id))
  expect(await store.purchase(item, week)).toBe(isBooked)
  expect([toasts(), peer.requests(GOODS).length]).toEqual([[told], 1])
})

/** Costs 1200 coins, like the other orders of the next test. */
async function buyVip(uid?: number) {
  vipInfoProvider().listen()
  return vipInfoProvider().buyVip((await vipInfoProvider().future)!.grades[0]!, uid)
}
const VIP = '/api/vip/buy'
const giveElsewhere = () => peer.as(CHLOE, 'POST /api/gift/send', { ...gift, giftCount: 120 })
const buyElsewhere = () => peer.as(CHLOE, `POST ${VIP}`, { gradeId: 1 })
const bag = { roomId: '500', type: 0, gold: 1200, numberOfRecipients: 5, countdown: 60 }
/** Sends a lucky bag while the user has another one in the room, which `openFirstBag` takes off the list. */
async function sendSecondBag(): Promise<boolean> {
  await peer.as(CHLOE, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  await peer.as(CHLOE, 'POST /api/redPacket/push', { ...bag, gold: 100, numberOfRecipients: 1, countdown: 0 })
  return sendLuckyBag(bag)
}
const openFirstBag = () => peer.as(CHLOE, 'POST /api/redPacket/grab', { luckyBagId: '1' })

test.each<[string, string, () => Promise<boolean>, () => Promise<unknown>]>([
  ['a gift', VIP, () => buyVip(ANA), giveElsewhere],
  ['VIP for oneself', VIP, () => buyVip(ANA), buyElsewhere],
  ['VIP', '/api/redPacket/push', () => sendLuckyBag(bag), buyElsewhere],
  [
    'VIP, bought while another lucky bag ends,',
    '/api/redPacket/push',
    sendSecondBag,
    async () => (await openFirstBag(), await buyElsewhere()),
  ],
])('%s of the same price is not mistaken for the order that was sent to %s', async (_, path, order, spend) => {
  peer.script(path, { lose: 'request' })
  meanwhile.set(3000, spend)
  expect([await order(), toasts(), (await ledger()).coin]).toEqual([false, [UNKNOWN], 8800])
})

test('if the user owns the goods forever, only the bill shows an order, and gifts don’t count', async () => {
  const vip = (await UserApi.getVip())!.toJSON() as { userVipInfo: object }
  peer.script('/api/vip', { data: { ...vip, userVipInfo: { ...vip.userVipInfo, timeProtection: true } } }, 99)
  peer.script(VIP, { lose: 'reply' })
  expect([await buyVip(), toasts()]).toEqual([true, ['Success']])
  peer.script(VIP, { lose: 'request' })
  meanwhile.set(3000, giveElsewhere)
  expect([await buyVip(), toasts().at(-1)]).toEqual([false, UNKNOWN])
})

test.each([
  [{ delay: 200 }, 1],
  [{ delay: 200, lose: 'reply' }, 1],
  [{ delay: 200, lose: 'request' }, 0],
] as const)('an order that was interrupted by a restart is not placed twice: %j', async (fault, booked) => {
  const { store, item, week } = await openStore()
  peer.script(GOODS, fault)
  const cut = store.purchase(item, week)
  await vi.waitFor(() => expect(peer.requests(GOODS)).toHaveLength(1))
  await authenticationUIDProvider().set(CHLOE)
  await expect(cut).rejects.toBeInstanceOf(CancelledError)
  const coin = 10_000 - booked * week.price
  await vi.waitFor(async () => expect(await ledger()).toMatchObject({ coin }))

  const buyAgain = async () => (await openStore()).store.purchase(item, week)
  expect([await buyAgain(), toasts()]).toEqual([false, [HELD_BACK]])
  expect(await ledger()).toMatchObject({ coin })
  peer.shiftClock(3 * MINUTE)
  await UserApi.getUserPurse() // the response updates the estimated time of the server
  expect(await buyAgain()).toBe(true)
  expect(await ledger()).toMatchObject({ coin: coin - week.price })
})

test('a transfer without a response is recognised by its receiver and amount, not by its remark', async () => {
  const toLea = { targetUid: LEA, goldenTicketNum: 5 }
  const dealer = () => wallerGoldenDataProvider()
  peer.script('/api/coin/dealer/transfer', { lose: 'request' })
  meanwhile.set(3000, () => peer.as(CHLOE, 'POST /api/coin/dealer/present', { ...toLea, targetUid: ANA, remark: '' }))
  expect(await dealer().dealerTransfer({ ...toLea, remark: 'June' })).toBe(false)
  expect(await dealer().goldenToCoin(toLea, 100)).toBe(true)
  expect(await dealer().dealerTransfer({ ...toLea, remark: 'July' })).toBe(false)
  expect(await dealer().dealerTransfer({ ...toLea, goldenTicketNum: 6 })).toBe(true)
  expect(toasts()).toEqual([UNKNOWN, HELD_BACK, 'Successful'])
  expect(await ledger()).toMatchObject({ goldenTicket: 484 })
})

test.each([{ status: 503 }, { data: { total: 1, list: [{ id: '1', billDetailStr: null }] } }])(
  'the user can pay even if the request for the bill results in %j',
  async (bill) => {
    peer.script('/api/revenue/bill', bill, 99)
    expect(await diamondsToUsd(1, 500)).toBe(true)
    peer.script('/api/revenue/purse/currency/switch', { lose: 'reply' })
    expect(await diamondsToUsd(1, 500)).toBe(false)
    expect(toasts()).toEqual(['Successful', UNKNOWN])
  },
)

test('an order waits for the bill for 3 seconds at most', async () => {
  peer.script('/api/revenue/bill', { delay: 20_000 })
  expect(await diamondsToUsd(1, 500)).toBe(true)
})

test('a payment that was pending is completed when the user returns to the application', async () => {
  const screen = meWallerDataProvider()
  screen.listen()
  peer.script('/store/buy', { data: 'pending' })
  expect(await paymentProvider().buyConsumable('coins_700')).toBe(false)
  const { body } = peer.requests('/store/buy')[0]!
  lifecycleStateProvider().state = 'resumed'
  await peer.as(CHLOE, 'POST /store/buy', JSON.parse(body))
  lifecycleStateProvider().state = 'paused'
  lifecycleStateProvider().state = 'resumed'
  await vi.waitFor(() => expect([toasts(), screen.value?.coin]).toEqual([['In payment', 'Successful payment'], 10_700]))
  await vi.waitFor(async () => expect(await peer.as(CHLOE, 'GET /store/purchases')).toEqual([]))
})

test('nothing is charged if the price has changed since it was shown', async () => {
  const { store, item, week } = await openStore()
  const dearer = { ...item, priceList: [{ ...week, price: week.price + 1 }] }
  peer.script('/api/shop/prop/getOnSalePropList', { data: { ...page, shopPropList: [dearer] } })
  expect(await store.purchase(item, week)).toBe(false)
  expect(store.items[0]!.priceList[0]!.price).toBe(week.price + 1)

  peer.script('/api/revenue/purse/convertProportion', { data: { current: 501 } })
  expect(await diamondsToUsd(10, 500)).toBe(false)
  peer.script('/api/revenue/purse/convertProportion', { data: { current: 99 } })
  expect(await wallerGoldenDataProvider().goldenToCoin({ targetUid: ANA, goldenTicketNum: 7 }, 100)).toBe(false)
  expect(toasts()).toEqual(['The price has changed'])
  expect(await ledger()).toMatchObject({ coin: 10_000, diamond: 25_000, goldenTicket: 500 })
})

test('the search for the current price ends even if the server repeats its last page', async () => {
  const { store, item, week } = await openStore()
  const others = store.items.filter(({ id }) => id !== item.id)
  peer.script('/api/shop/prop/getOnSalePropList', { data: { ...page, shopPropList: others } }, 99)
  expect([await store.purchase(item, week), toasts()]).toEqual([false, ['The price has changed']])
})

/** These functions buy something at a price that is 1 coin lower than the current one. */
async function buyDays() {
  vipInfoProvider().listen()
  const [days] = (await vipInfoProvider().future)!.grades
  return vipInfoProvider().buyVip(days!.copyWith({ price: days!.price - 1 }))
}
async function buyTitle() {
  aristocracyDataProvider().listen()
  const [baron] = await aristocracyDataProvider().future
  const [days] = baron!.grades
  return aristocracyDataProvider().buy(baron!, days!.copyWith({ discountPrice: days!.discountPrice - 1 }))
}
async function liftBan() {
  const ban = new Ban(null)
  const known = await ban.find(ZOE)
  ban.state = known!.copyWith({ coins: known!.coins - 1 })
  return ban.lift(ZOE)
}
test.each([
  ['VIP days', buyDays],
  ['a noble grade', buyTitle],
  ['the end of a ban', liftBan],
])('buying %s at an outdated price charges nothing', async (_, buy) => {
  expect(await buy()).toBe(false)
  expect([toasts(), (await ledger()).coin]).toEqual([['The price has changed'], 10_000])
})

test('a purchase that the store doesn’t know as finished is finished at the next start', async () => {
  const purchases = () => peer.as(CHLOE, 'GET /store/purchases')
  peer.script('/store/finish', { lose: 'request' }, 3)
  expect(await paymentProvider().buyConsumable('coins_700')).toBe(true)
  expect(await purchases()).toHaveLength(1)

  signInAs(CHLOE)
  const payment = paymentProvider()
  payment.listen()
  expect((await payment.future).map(({ id }) => id)).toContain('coins_700')
  expect(await purchases()).toEqual([])
  expect(await payment.buyConsumable('coins_700')).toBe(true)
  expect(await ledger()).toMatchObject({ coin: 11_400 })
})

test.each([
  ['pending', 'In payment'],
  ['canceled', 'Cancel payment'],
])('a purchase that is %s costs nothing', async (data, told) => {
  peer.script('/store/buy', { data })
  expect(await paymentProvider().buyConsumable('coins_700')).toBe(false)
  expect(toasts()).toEqual([told])
})

test('packages that failed to load are loaded again when they are needed', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  peer.script('/api/recharge/package/queryByChannel', { code: 1000, message: 'No' })
  const payment = paymentProvider()
  payment.listen()
  await expect(payment.future).rejects.toThrow('No')
  expect(await payment.refreshList()).toHaveLength(5)
})

test('the store doesn’t ask for money without an order, or for a product that it doesn’t know', async () => {
  peer.script('/api/recharge/record/google/creation', { data: null })
  expect(await paymentProvider().buyConsumable('coins_700')).toBe(false)
  expect(await paymentProvider().buyConsumable('diamonds_1')).toBe(false)
  expect(toasts()).toEqual(['Fail payment'])
  expect(peer.requests('/store/buy')).toEqual([])
})
