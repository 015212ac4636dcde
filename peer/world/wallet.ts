import { get, int, now, post, refuse, table } from '../peer'

/** What a user owns, and each change of it, newest first. */
export const wallet = table((uid: number) => ({
  purse: { uid, coin: 10_000, diamond: 0, usd: 0, isFirst: false },
  bill: [] as object[],
}))
/** Adds coins, or takes them. */
export function book(uid: number, amount: number, billDetailStr: string): void {
  const { purse, bill } = wallet(uid)
  if (purse.coin + amount < 0) refuse('You have not enough coins', 10003)
  purse.coin += amount
  bill.unshift({
    id: `${uid}-${bill.length + 1}`,
    billDetailStr,
    billType: amount < 0 ? 2 : 1,
    billItem: 0,
    digitalCurrency: 1,
    amount,
    balance: purse.coin,
    createTime: new Date(now()).toISOString(),
  })
}
get('/api/revenue/purse', {}, ({ user }) => wallet(user.uid).purse)
get('/api/revenue/bill', { pageNum: int, pagePage: int }, ({ pageNum, pagePage, user }) => {
  const { bill } = wallet(user.uid)
  return { total: bill.length, list: bill.slice((pageNum - 1) * pagePage, pageNum * pagePage) }
})
post('/api/system/config/sendByOneself', {}, () => true)
post('/api/recharge/package/queryByChannel', {}, () => [])
