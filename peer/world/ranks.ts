import { get, int, now, onReset, opt, text, type User, users } from '../peer'
import { isNewcomer } from './people/people'
import { heat, rooms } from './room/rooms'

interface Gift {
  roomId: string
  from: number
  to: number
  worth: number
  time: number
}
const gifts: Gift[] = []
onReset(() => void gifts.splice(0))
/** Adds a gift to all rankings. */
export const rankGift = (gift: Omit<Gift, 'time'>) => void gifts.push({ ...gift, time: now() })

/** Returns the start and the end of the current day (5), week (4) or month. */
function periodOf(frequency: number): [start: number, end: number] {
  const today = new Date(now())
  const [year, month, date] = [today.getUTCFullYear(), today.getUTCMonth(), today.getUTCDate()]
  const monday = date - ((today.getUTCDay() + 6) % 7)
  if (frequency === 5) return [Date.UTC(year, month, date), Date.UTC(year, month, date + 1)]
  if (frequency === 4) return [Date.UTC(year, month, monday), Date.UTC(year, month, monday + 7)]
  return [Date.UTC(year, month), Date.UTC(year, month + 1)]
}
const secondsLeft = (frequency: number) => Math.ceil((periodOf(frequency)[1] - now()) / 1000)

type Side = 'from' | 'to'
/** The room with a ranking from the start. So has the whole application, but not the other rooms. */
const LIVELY = '500'
function amountOf(uid: number, side: Side, frequency: number, roomId: string | null): number {
  const [start] = periodOf(frequency)
  const order = frequency + (side === 'to' ? 3 : 0)
  const hasPast = !isNewcomer(uid) && (!roomId || roomId === LIVELY)
  const before = hasPast ? Math.round(500_000 / (1 + ((uid * order) % 29))) : 0
  const mine = gifts.filter((gift) => gift[side] === uid && gift.time >= start && (!roomId || gift.roomId === roomId))
  return before + mine.reduce((sum, { worth }) => sum + worth, 0)
}

const ranked = <T extends { rankVal: number }>(entries: T[]) =>
  entries
    .filter(({ rankVal }) => rankVal > 0)
    .sort((a, b) => b.rankVal - a.rankVal)
    .map((entry, i) => ({ ...entry, seqNo: i + 1 }))

function userRank(me: User, side: Side, frequency: number, roomId: string | null, size: number) {
  const entryOf = (user: User) => ({
    ...user,
    country: user.countryCode,
    rankVal: amountOf(user.uid, side, frequency, roomId),
  })
  const all = ranked([...users.values()].map(entryOf))
  const mine = all.find(({ uid }) => uid === me.uid) ?? { ...entryOf(me), seqNo: -1 }
  return { rankVOs: all.slice(0, size), me: mine, countdown: secondsLeft(frequency) }
}
get(
  '/api/rank/commonly',
  { rankType: int, frequencyType: int, roomId: opt(text), size: int },
  ({ rankType, frequencyType, roomId, size, user }) =>
    userRank(user, rankType === 2 ? 'to' : 'from', frequencyType, roomId, size),
)
get(
  '/api/rank/income/commonly',
  { frequencyType: int, roomId: text, size: int },
  ({ frequencyType, roomId, size, user }) => userRank(user, 'to', frequencyType, roomId, size),
)
get('/api/rank/room/commonly', { frequencyType: int, size: int }, ({ frequencyType, size, user }) => {
  const entries = [...rooms.values()].map((room) => ({
    ...room.info,
    uid: room.info.roomUid,
    userNo: room.info.roomNo,
    rankVal: heat(room),
  }))
  const all = ranked(entries)
  const { uid, userNo, avatar, nick: title, countryCode: country } = user
  const roomless = { uid, userNo, avatar, title, country, roomId: '', rankVal: 0 }
  const mine = all.find((room) => room.uid === uid) ?? {
    ...(entries.find((room) => room.uid === uid) ?? roomless),
    seqNo: -1,
  }
  return { rankVOs: all.slice(0, size), me: mine, countdown: secondsLeft(frequencyType) }
})
get('/api/room/rank/val', { type: int, roomId: text }, ({ type, roomId }) => {
  const total = (side: Side) => [...users.keys()].reduce((sum, uid) => sum + amountOf(uid, side, type, roomId), 0)
  return { coinVal: total('from'), diamondVal: total('to') }
})
