import { get, int, now, onReset, post, refuse, text, users } from '../../peer'
import { card } from '../messages/cards'
import { write } from '../messages/im'
import { COINS_PER_TICKET, changeBalance, GOLD_TICKETS, positive, wallet } from './wallet'

/** Users who sell coins, each with the dealer for whom they sell. Chloe (1003) sells for herself. */
const dealers = new Map([
  [1003, null],
  [1012, 1003],
])
onReset(() => {
  for (const uid of dealers.keys()) Object.assign(users.get(uid)!, { isCoinDealer: true, isCoiner: true })
  Object.assign(users.get(1021)!, { roleType: 1, isBd: true }) // Vera runs an agency, and recruits others
})
post('/api/coin/dealer/get', { uid: int }, ({ uid }) => {
  const superiorsUid = dealers.get(uid)
  if (superiorsUid === undefined) return null
  const time = '2026-01-01 12:00:00'
  return {
    id: uid,
    uid,
    status: 'NORMAL',
    level: superiorsUid ? 2 : 1,
    superiorsUid,
    goldenTicket: wallet(uid).purse.goldenTicket,
    createdAt: time,
    updatedAt: time,
    userBaseInfoDTO: users.get(uid),
  }
})
get('/api/coin/dealer/isSubordinate', { subordinateUid: int }, ({ subordinateUid, user }) => {
  return dealers.get(subordinateUid) === user.uid
})

const order = { targetUid: int, goldenTicketNum: positive, remark: text }
/** Sends a receipt to the other user in their chat, and returns the response. */
function done(from: number, to: number, digitalCurrency: number, num: number, remark: string) {
  const titles = { titleEn: 'Transfer', titleAr: 'تحويل', titleTr: 'Aktarım', titleId: 'Transfer' }
  const transfer = { ...titles, uid: to, operationTimestamp: now(), digitalCurrency, num, remark }
  write(`${from}`, `${to}`, card('transferAccounts', transfer))
  return { num, operationTime: new Date(now()).toISOString() }
}
post('/api/coin/dealer/present', order, ({ targetUid, goldenTicketNum, remark, user }) => {
  const { nick } = users.get(targetUid) ?? refuse('There is no such user')
  const coins = goldenTicketNum * COINS_PER_TICKET
  changeBalance(user.uid, -goldenTicketNum, `Coins for ${nick}`, GOLD_TICKETS, { targetUid, remark })
  changeBalance(targetUid, coins, `Coins from ${user.nick}`, 1, { targetUid: user.uid, remark })
  return done(user.uid, targetUid, 1, coins, remark)
})
post('/api/coin/dealer/transfer', order, ({ targetUid, goldenTicketNum, remark, user }) => {
  if (!dealers.has(targetUid)) refuse('This user is not a coin seller')
  const { nick } = users.get(targetUid)!
  changeBalance(user.uid, -goldenTicketNum, `Transfer to ${nick}`, GOLD_TICKETS, { targetUid, remark })
  changeBalance(targetUid, goldenTicketNum, `Transfer from ${user.nick}`, GOLD_TICKETS, { targetUid: user.uid, remark })
  return done(user.uid, targetUid, GOLD_TICKETS, goldenTicketNum, remark)
})
