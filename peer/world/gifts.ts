import { randomUUID } from 'node:crypto'
import { push } from '../link'
import { get, int, list, opt, origin, post, refuse, table, text, users } from '../peer'
import { room } from './rooms'
import { book, wallet } from './wallet'

type Shelf = [tab: string, isCombo: number, gifts: [icon: string, name: string, price: number][]]
const shelves: Shelf[] = [
  [
    'Popular',
    1,
    [
      ['🌹', 'Rose', 1],
      ['🍭', 'Lollipop', 5],
      ['🎈', 'Balloon', 10],
      ['🧸', 'Bear', 50],
      ['🎂', 'Cake', 99],
    ],
  ],
  [
    'Luxury',
    0,
    [
      ['👑', 'Crown', 999],
      ['🏎', 'Racer', 2999],
      ['🏰', 'Castle', 9999],
    ],
  ],
]
const tabs = () =>
  shelves.map(([tab, isCombo, gifts], shelf) => ({
    tabId: shelf + 1,
    tab,
    giftInfoDTOS: gifts.map(([icon, name, price], i) => ({
      id: 100 * shelf + i + 101,
      icon: `${origin}/picture/${icon}.svg`,
      name,
      price,
      isCombo,
      levelType: 1,
      giftType: 1,
      cornerMark: '',
    })),
  }))
get('/api/gift/info/tabGiftList', {}, ({ user }) => ({ gold: wallet(user.uid).purse.coin, tabGiftInfos: tabs() }))
get('/api/gift/info/getBackpack', {}, ({ user }) => ({ gold: wallet(user.uid).purse.coin, giftInfoDTOS: [] }))

/** The steps and gifts of each combo so far. */
const combo = table((_id: string) => ({ count: 0, totalGiftCount: 0 }))
const order = {
  roomId: text,
  giftId: int,
  giftCount: int,
  comboCount: int,
  giftSource: int,
  sendType: int,
  targetUids: opt(list(int)),
  comboId: text,
}
post('/api/gift/send', order, ({ user, targetUids, ...sent }) => {
  const { roomId, giftId, giftCount, comboCount } = sent
  const { info, members } = room(roomId)
  const gift =
    tabs()
      .flatMap((tab) => tab.giftInfoDTOS)
      .find(({ id }) => id === giftId) ?? refuse('This gift is gone')
  const uids = targetUids ?? [...members.keys()].filter((uid) => uid !== user.uid)
  const worth = gift.price * giftCount * comboCount
  const gold = worth * uids.length
  book(user.uid, -gold, gift.name)
  for (const uid of uids) wallet(uid).purse.diamond += worth
  info.roomGiftWeekVal += gold

  const comboId = sent.comboId || randomUUID()
  const steps = combo(comboId)
  steps.count += comboCount
  steps.totalGiftCount += giftCount * comboCount
  const event = 'roomScreenSendGiftComboEvent'
  const targetUsers = uids.length === 1 ? users.get(uids[0]!) : null
  push(`room:${roomId}`, event, {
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
  })
  push(`room:${roomId}`, 'RoomGiftStreamUpdateEvent', { roomId, roomWeekVal: info.roomGiftWeekVal })
  return comboId
})
