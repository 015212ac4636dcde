import { randomUUID } from 'node:crypto'
import { push } from '../../link'
import { get, int, list, opt, post, refuse, table, text, type User, users } from '../../peer'
import { countForMission, MAKE_A_PRESENT } from '../money/daily'
import { changeBalance, positive, wallet } from '../money/wallet'
import { rankGift } from '../ranks'
import { addCharm } from './charm'
import { celebrate } from './gift_echo'
import { allGifts, giftOf, tabs } from './gift_shelves'
import { addToGiftWall } from './gift_wall'
import { scorePk } from './pk'
import { fuelRocket } from './rocket'
import { room } from './rooms'

const ROSE = 101
const TEA = 104
/** Gifts that a user owns, and can send without paying. */
const backpack = table((uid: number) => [
  { userBackpackId: uid * 10, id: ROSE, amount: 20 },
  { userBackpackId: uid * 10 + 1, id: TEA, amount: 3 },
])
get('/api/gift/info/tabGiftList', {}, ({ user }) => ({ gold: wallet(user.uid).purse.coin, tabGiftInfos: tabs() }))
const ownGifts = (uid: number) => backpack(uid).flatMap((held) => (held.amount ? { ...giftOf(held.id), ...held } : []))
get('/api/gift/info/getBackpack', {}, ({ user }) => ({
  gold: wallet(user.uid).purse.coin,
  giftInfoDTOS: ownGifts(user.uid),
}))
get('/api/backpack/list', {}, ({ user }) =>
  ownGifts(user.uid).map((gift) => ({ ...gift, giftId: gift.id, giftName: gift.name })),
)
get('/api/gift/info/lucky/list', {}, () => allGifts().filter(({ isLucky }) => isLucky))

/** Writes a gift into the chat. All steps of a combo have the same message id, so that they show as one line. */
function writeOfGift(msgId: string, from: User, roomId: string, gift: object) {
  const event = 'RoomSendGiftPublicScreenEvent'
  push(`room:${roomId}`, event, JSON.stringify({ from, event, msg: JSON.stringify(gift) }), { msgId })
}

/** Number of steps and gifts in each combo so far. */
const combo = table((_id: string) => ({ count: 0, totalGiftCount: 0 }))
const FROM_BACKPACK = 2
const order = {
  roomId: text,
  giftId: int,
  giftCount: positive,
  comboCount: positive,
  giftSource: int,
  sendType: int,
  targetUids: opt(list(int)),
  comboId: text,
  userBackpackId: opt(int),
}
post('/api/gift/send', order, ({ user, targetUids, userBackpackId, ...sent }) => {
  const { roomId, giftId, giftCount, comboCount, giftSource } = sent
  const { info, members } = room(roomId)
  const gift = giftOf(giftId)
  const uids = targetUids ?? [...members.keys()].filter((uid) => uid !== user.uid)
  const worth = gift.price * giftCount * comboCount
  const gold = worth * uids.length
  if (giftSource === FROM_BACKPACK) {
    const held = backpack(user.uid).find((lot) => lot.userBackpackId === userBackpackId)
    const count = giftCount * comboCount * uids.length
    if (!held || held.amount < count) return refuse("You don't have enough of them")
    held.amount -= count
  } else changeBalance(user.uid, -gold, gift.name, 1, { giftId, giftNum: giftCount * comboCount * uids.length })
  for (const uid of uids) {
    wallet(uid).purse.diamond += worth
    addToGiftWall(uid, giftId, giftCount * comboCount)
    addCharm(roomId, user, uid, worth)
    rankGift({ roomId, from: user.uid, to: uid, worth })
    scorePk(roomId, user, uid, worth)
  }
  info.roomGiftWeekVal += gold
  countForMission(user.uid, MAKE_A_PRESENT, giftId)

  const comboId = sent.comboId || randomUUID()
  const steps = combo(comboId)
  steps.count += comboCount
  steps.totalGiftCount += giftCount * comboCount
  const event = 'roomScreenSendGiftComboEvent'
  const targetUsers = uids.length === 1 ? users.get(uids[0]!) : null
  const echo = {
    ...sent,
    ...steps,
    event,
    gift,
    gold,
    uids,
    uid: user.uid,
    userInfo: user,
    targetUsers,
    comboId,
    isLuckyGift: gift.isLucky,
  }
  push(`room:${roomId}`, event, echo)
  celebrate(echo)
  writeOfGift(comboId, user, roomId, {
    targetUser: targetUsers,
    giftIcon: gift.icon,
    giftId,
    giftNum: giftCount,
    comboTimes: steps.count,
    sendType: sent.sendType,
    isCombo: steps.count > 1 ? 1 : 0,
    receivingGiftsPeople: uids.length,
  })
  push(`room:${roomId}`, 'RoomGiftStreamUpdateEvent', { roomId, roomWeekVal: info.roomGiftWeekVal })
  fuelRocket(roomId, user, gold)
  return comboId
})
/** Whether users may send gifts to themselves. */
post('/api/system/config/sendByOneself', {}, () => true)
