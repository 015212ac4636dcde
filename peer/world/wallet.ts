import { get, int, list, now, onReset, opt, origin, page, picture, post, refuse, table, text, users } from '../peer'
import { open } from '../seal'
import './accounts'

const currencies = { 1: 'coin', 2: 'diamond', 3: 'usd', 4: 'goldenTicket' } as const
type Currency = keyof typeof currencies
const [COIN, DIAMOND, USD, TICKET] = [1, 2, 3, 4] as const

/** What a user owns, and each change of it, newest first. */
export const wallet = table((uid: number) => ({
  purse: { uid, coin: 10_000, diamond: 25_000, usd: 0, goldenTicket: 500, isFirst: uid % 2 === 0 },
  bill: [] as { digitalCurrency: number }[],
}))
interface Line {
  /** The other user of a present or a transfer. */
  targetUid?: number
  remark?: string
}
/** Adds coins or another currency, or takes them. */
export function book(
  uid: number,
  amount: number,
  billDetailStr: string,
  currency: Currency = COIN,
  line: Line = {},
): void {
  const { purse, bill } = wallet(uid)
  const name = currencies[currency]
  if (purse[name] + amount < 0) refuse('You have not enough coins', 10003)
  purse[name] += amount
  bill.unshift({
    id: `${uid}-${bill.length + 1}`,
    billDetailStr,
    billType: amount < 0 ? 2 : 1,
    billItem: 0,
    digitalCurrency: currency,
    amount,
    balance: purse[name],
    createTime: new Date(now()).toISOString(),
    ...line,
  } as { digitalCurrency: number })
}
get('/api/revenue/purse', {}, ({ user }) => wallet(user.uid).purse)
get(
  '/api/revenue/bill',
  { currencyType: opt(int), pageNum: int, pagePage: int },
  ({ currencyType, pageNum, pagePage, user }) => {
    const lines = wallet(user.uid).bill.filter((line) => !currencyType || line.digitalCurrency === currencyType)
    return { total: lines.length, list: page(lines, pageNum, pagePage) }
  },
)

const positive = {
  read: (json: unknown) => {
    const number = int.read(json)
    return number > 0 ? number : refuse('Please enter an amount')
  },
}
const DIAMONDS_PER_USD = 500
const COINS_PER_TICKET = 100
get('/api/revenue/purse/convertProportion', { currencyType: int }, ({ currencyType }) => ({
  reminder: '<p>Others send you gifts, and half of their worth becomes your diamonds.</p>',
  original: currencyType === DIAMOND ? 600 : COINS_PER_TICKET,
  current: currencyType === DIAMOND ? DIAMONDS_PER_USD : COINS_PER_TICKET,
  diamondsForUsdMin: 10,
  vipMedal: picture('👑'),
}))
post('/api/revenue/purse/currency/switch', { usdNum: positive }, ({ usdNum, user }) => {
  book(user.uid, -usdNum * DIAMONDS_PER_USD, 'Exchange', DIAMOND)
  book(user.uid, usdNum * 100, 'Exchange', USD) // in cents
})
for (const owner of ['agent', 'anchor'])
  get(`/api/revenue/purse/${owner}/purse/isShow`, {}, ({ user }) => user.isCoinDealer === true)

/** Chloe sells coins. */
const DEALER = 1003
onReset(() => {
  users.get(DEALER)!.isCoinDealer = true
})
post('/api/coin/dealer/get', { uid: int }, ({ uid }) => {
  const user = users.get(uid)
  if (!user?.isCoinDealer) return null
  const time = '2026-01-01 12:00:00'
  return {
    id: uid,
    uid,
    status: 'NORMAL',
    level: 1,
    goldenTicket: wallet(uid).purse.goldenTicket,
    createdAt: time,
    updatedAt: time,
    userBaseInfoDTO: user,
  }
})
const order = { targetUid: int, goldenTicketNum: positive, remark: text }
const done = (num: number) => ({ num, operationTime: new Date(now()).toISOString() })
post('/api/coin/dealer/present', order, ({ targetUid, goldenTicketNum, remark, user }) => {
  const { nick } = users.get(targetUid) ?? refuse('There is no such user')
  const coins = goldenTicketNum * COINS_PER_TICKET
  book(user.uid, -goldenTicketNum, `Coins for ${nick}`, TICKET, { targetUid, remark })
  book(targetUid, coins, `Coins from ${user.nick}`, COIN, { targetUid: user.uid, remark })
  return done(coins)
})
post('/api/coin/dealer/transfer', order, ({ targetUid, goldenTicketNum, remark, user }) => {
  const { nick } = users.get(targetUid) ?? refuse('There is no such user')
  book(user.uid, -goldenTicketNum, `Transfer to ${nick}`, TICKET, { targetUid, remark })
  book(targetUid, goldenTicketNum, `Transfer from ${user.nick}`, TICKET, { targetUid: user.uid, remark })
  return done(goldenTicketNum)
})
get('/api/coin/dealer/isSubordinate', { subordinateUid: int }, ({ subordinateUid }) => subordinateUid > 1010)

const packages = [
  [700, 99],
  [3500, 499],
  [7000, 999],
  [36_000, 4999],
  [75_000, 9999],
] as const
const product = (coinAmount: number, cents: number) => ({
  id: `coins_${coinAmount}`,
  name: `${coinAmount} coins`,
  channel: 'google',
  currency: 'USD',
  currencyAmount: cents,
  coinAmount,
  merchant: 'google',
  dollarAmount: cents,
  useType: 1,
})
post('/api/recharge/package/queryByChannel', { channel: text, merchant: text }, () => [
  ...packages.map(([coins, cents]) => product(coins, cents)),
  ...packages.slice(3).map(([coins, cents]) => ({ ...product(coins, cents), id: `agent_${coins}`, useType: 4 })),
])
post('/api/recharge/package/giftBag', {}, ({ user }) =>
  packages.slice(0, 3).map(([coins, cents], i) => ({
    ...product(coins, cents),
    id: `first_${coins}`,
    originalPrice: 2 * cents,
    isBuy: wallet(user.uid).purse.isFirst,
    rewardPack: {
      id: i + 1,
      resourceVOList: [
        {
          resourceId: 1,
          prizeIcon: `${origin}/demo/props/royal_frame.webp`,
          goodsConsumeType: 2,
          durationType: 2,
          durationMillis: 604_800_000,
        },
      ],
    },
  })),
)

/** What users have ordered, until it is paid. */
const orders = new Map<string, { uid: number; product: string }>()
onReset(() => orders.clear())
let numbers = 0
post('/api/recharge/record/google/creation', { rechargeReqJson: text }, ({ rechargeReqJson, user }) => {
  const { productId } = JSON.parse(open(rechargeReqJson))
  const order = `${productId}-${++numbers}`
  orders.set(order, { uid: user.uid, product: productId })
  return order
})

/** The phone's store, in a browser. It sells a product again once the last purchase of it is finished. */
const openPurchases = table((_uid: number): { token: string; order: string; product: string }[] => [])
const coinsOf = (product: string) => Number(/^(?:coins|agent|first)_(\d+)$/.exec(product)?.[1] ?? 0)
post('/store/products', { products: list(text) }, ({ products }) => products.filter(coinsOf))
get('/store/purchases', {}, ({ user }) => openPurchases(user.uid))
post('/store/finish', { token: text }, ({ token, user }) => {
  const open = openPurchases(user.uid)
  const i = open.findIndex((purchase) => purchase.token === token)
  if (i >= 0) open.splice(i, 1)
})
post('/store/buy', { product: text, order: text }, ({ product, order, user }) => {
  if (openPurchases(user.uid).some((purchase) => purchase.product === product)) refuse('You own this already')
  openPurchases(user.uid).push({ token: `paid-${order}`, order, product })
  deliver(order, product)
  return 'purchased'
})
/** What a first recharge brings besides coins. */
export const firstRewards: ((uid: number) => void)[] = []

/** The store tells of a purchase: its order is booked, and no second time. */
function deliver(order: string, product: string): void {
  const ordered = orders.get(order)
  if (ordered?.product !== product) return
  orders.delete(order)
  book(ordered.uid, coinsOf(product), 'Recharge')
  if (product.startsWith('first_')) for (const reward of firstRewards) reward(ordered.uid)
  wallet(ordered.uid).purse.isFirst = false
}
post('/api/system/config/sendByOneself', {}, () => true)
