import { get, int, now, opt, page, picture, post, refuse, table } from '../../peer'
import { markPayment } from '../../respond'
import '../people/accounts'
import { isNewcomer } from '../people/people'

const currencies = { 1: 'coin', 2: 'diamond', 3: 'usd', 4: 'goldenTicket' } as const
type Currency = keyof typeof currencies
const [COIN, DIAMOND] = [1, 2] as const
export const USD = 3
export const GOLD_TICKETS = 4

/** Each user's balances, and all changes of them, newest first. */
export const wallet = table((uid: number) => ({
  purse: { uid, coin: 10_000, diamond: 25_000, usd: 0, goldenTicket: 500, isFirst: isNewcomer(uid) || uid % 2 === 0 },
  bill: [] as { digitalCurrency: number }[],
}))
interface Line {
  /** The other user of a gift or a transfer. */
  targetUid?: number
  remark?: string
  /** The gift, and how many of it were sent. */
  giftId?: number
  giftNum?: number
  /** The number of a payment. */
  objId?: string
}
/** Adds an amount to a user's balance, or subtracts a negative one. Refuses if the balance is too low. */
export function changeBalance(
  uid: number,
  amount: number,
  billDetailStr: string,
  currency: Currency = COIN,
  line: Line = {},
): void {
  const { purse } = wallet(uid)
  const name = currencies[currency]
  if (purse[name] + amount < 0) refuse("You don't have enough coins", 10003)
  purse[name] += amount
  if (amount < 0) markPayment()
  addToBill(uid, amount, billDetailStr, currency, line)
}
/** Adds a line to the bill without changing the balance. */
export function addToBill(
  uid: number,
  amount: number,
  billDetailStr: string,
  currency: Currency,
  { time = now(), ...line }: Line & { time?: number },
): void {
  const { purse, bill } = wallet(uid)
  bill.unshift({
    id: `${uid}-${bill.length + 1}`,
    billDetailStr,
    billType: amount < 0 ? 2 : 1,
    billItem: 0,
    digitalCurrency: currency,
    amount,
    balance: purse[currencies[currency]],
    createTime: new Date(time).toISOString(),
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

/** A parameter for an amount of money, which must be above 0. */
export const positive = {
  read: (json: unknown) => {
    const number = int.read(json)
    return number > 0 ? number : refuse('Please enter an amount')
  },
}
const DIAMONDS_PER_USD = 500
export const COINS_PER_TICKET = 100
get('/api/revenue/purse/convertProportion', { currencyType: int }, ({ currencyType }) => ({
  reminder: '<p>Others send you gifts, and half of their worth becomes your diamonds.</p>',
  original: currencyType === DIAMOND ? 600 : COINS_PER_TICKET,
  current: currencyType === DIAMOND ? DIAMONDS_PER_USD : COINS_PER_TICKET,
  diamondsForUsdMin: 10,
  vipMedal: picture('👑'),
}))
post('/api/revenue/purse/currency/switch', { usdNum: positive }, ({ usdNum, user }) => {
  changeBalance(user.uid, -usdNum * DIAMONDS_PER_USD, 'Exchange', DIAMOND)
  changeBalance(user.uid, usdNum * 100, 'Exchange', USD) // in cents
})
for (const owner of ['agent', 'anchor'])
  get(`/api/revenue/purse/${owner}/purse/isShow`, {}, ({ user }) => user.isCoinDealer === true)
