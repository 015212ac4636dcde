import { push } from '../../link'
import { get, int, now, onReset, origin, post, refuse, table, text, type User } from '../../peer'
import { changeBalance } from '../money/wallet'
import { bannerFile } from './gift_echo'
import { room } from './rooms'

interface Bag {
  id: string
  roomId: string
  from: User
  opensAt: number
  /** Coins for each user who opens the bag in time. */
  shares: number[]
  takers: Set<number>
}
const waiting = table((_roomId: string) => new Map<string, Bag>())
const bags = table((_id: string): { bag?: Bag } => ({}))
let last = 0
onReset(() => {
  last = 0
})

const inBag = ({ id, from, opensAt }: Bag) => ({
  id,
  deadline: opensAt,
  remainingTime: Math.max(0, Math.ceil((opensAt - now()) / 1000)),
  uid: from.uid,
  avatar: from.avatar,
  nickName: from.nick,
  gender: from.gender,
})
/** Divides the coins into random shares of at least one coin. */
function cut(gold: number, count: number): number[] {
  const parts = Array.from({ length: count }, () => 0.5 + Math.random())
  const sum = parts.reduce((a, b) => a + b)
  const shares = parts.map((part) => Math.max(1, Math.floor((part / sum) * gold)))
  shares[0]! += gold - shares.reduce((a, b) => a + b)
  return shares
}

const choices = (golds: number[]) => ({
  configuration: golds.map((goldQuantiry) => ({ goldQuantiry, numberOfRecipients: [5, 10, 20] })),
  countdown: [60, 180, 300, 600],
})
get('/api/redPacket/config', { roomId: text }, () => ({
  visible: true,
  rulesUrlEn: `${origin}/lucky_bag_rules_en.svg`,
  rulesUrlAr: `${origin}/lucky_bag_rules_ar.svg`,
  room: choices([1000, 3000, 5000, 10_000]),
  world: choices([5000, 10_000]),
}))
get('/api/redPacket/list', { roomId: text }, ({ roomId, user }) =>
  [...waiting(roomId).values()].filter(({ takers }) => !takers.has(user.uid)).map(inBag),
)
export const hasLuckyBag = (roomId: string) => waiting(roomId).size > 0

const WORLD = 1
const GRAB_SECONDS = 30
post(
  '/api/redPacket/push',
  { roomId: text, type: int, gold: int, numberOfRecipients: int, countdown: int },
  ({ roomId, type, gold, numberOfRecipients, countdown, user }) => {
    if (gold < numberOfRecipients || numberOfRecipients < 1) refuse('Too few coins for so many people')
    changeBalance(user.uid, -gold, 'Lucky Box')
    const opensAt = now() + countdown * 1000
    const bag: Bag = {
      id: `${++last}`,
      roomId,
      from: user,
      opensAt,
      shares: cut(gold, numberOfRecipients),
      takers: new Set(),
    }
    bags(bag.id).bag = bag
    const bagsHere = waiting(roomId) // after a reset, the same ids belong to other bags
    bagsHere.set(bag.id, bag)
    setTimeout(() => bagsHere.delete(bag.id), (countdown + GRAB_SECONDS) * 1000).unref()

    const event = 'RoomScreenLuckyBagSendEvent'
    const msg = `${user.nick} has put a Lucky Box with ${gold} coins into the room`
    push(`room:${roomId}`, event, { from: user, event, msg, data: { msgAr: msg } })
    if (type === WORLD)
      push('room', 'WorldLuckyBagEvent', {
        userBaseInfo: user,
        goldCount: gold,
        desc: msg,
        descAr: msg,
        icon: room(roomId).info.avatar,
        roomId,
        effectUrl: bannerFile('gift'),
        upperEffect: bannerFile('front'),
      })
    return inBag(bag)
  },
)
post('/api/redPacket/grab', { luckyBagId: text }, ({ luckyBagId, user }) => {
  const bag = bags(luckyBagId).bag ?? refuse('This Lucky Box is gone')
  if (!room(bag.roomId).members.has(user.uid)) refuse('You are not in this room')
  if (bag.opensAt > now() + 2000) refuse('Not yet')
  const count = bag.takers.has(user.uid) ? 0 : (bag.shares.pop() ?? 0)
  bag.takers.add(user.uid)
  const { uid, avatar, nick, gender } = bag.from
  if (count) {
    changeBalance(user.uid, count, 'Lucky Box')
    const event = 'RoomScreenLuckyBagReciveEvent'
    const msg = `I got coins from the Lucky Box of <a href="user">${nick}</a>`
    const data = { msgAr: msg, goldCount: count }
    push(`room:${bag.roomId}`, event, { from: user, event, msg, targetUid: `${uid}`, data })
  }
  return { count, uid, avatar, nickName: nick, gender }
})
