import { get, int, now, opt, text, type User, users } from '../peer'
import { rooms } from './rooms'

/** Half a million for the first, less for each that follows. */
const value = (place: number) => Math.round(500_000 / (place + 1))
const ranked = <T extends object>(entries: T[]) =>
  entries.map((entry, i) => ({ ...entry, seqNo: i + 1, rankVal: value(i) }))
/** Seconds until a period ends; its number is that of the requests. */
function secondsLeft(period: number): number {
  const today = new Date(now())
  const [year, month, date] = [today.getUTCFullYear(), today.getUTCMonth(), today.getUTCDate()]
  const next: Record<number, number> = {
    5: Date.UTC(year, month, date + 1),
    4: Date.UTC(year, month, date + 7 - ((today.getUTCDay() + 6) % 7)),
    3: Date.UTC(year, month + 1),
  }
  return Math.ceil(((next[period] ?? now()) - now()) / 1000)
}

function userRank(me: User, period: number, order: number, size: number) {
  const all = ranked(
    [...users.values()]
      .sort((a, b) => ((a.uid * order) % 25) - ((b.uid * order) % 25))
      .map((user) => ({ ...user, country: user.countryCode })),
  )
  return { rankVOs: all.slice(0, size), me: all.find(({ uid }) => uid === me.uid), countdown: secondsLeft(period) }
}
get('/api/rank/commonly', { rankType: int, frequencyType: int, size: int }, ({ rankType, frequencyType, size, user }) =>
  userRank(user, frequencyType, rankType + frequencyType, size),
)
get('/api/rank/income/commonly', { frequencyType: int, size: int }, ({ frequencyType, size, user }) =>
  userRank(user, frequencyType, 3 + frequencyType, size),
)
get('/api/rank/room/commonly', { frequencyType: int, size: int }, ({ frequencyType, size, user }) => {
  const all = ranked(
    [...rooms.values()]
      .sort((a, b) => b.info.roomGiftWeekVal - a.info.roomGiftWeekVal)
      .map(({ info }) => ({ ...info, uid: info.roomUid, userNo: info.roomNo })),
  )
  return {
    rankVOs: all.slice(0, size),
    me: all.find(({ uid }) => uid === user.uid) ?? all[0],
    countdown: secondsLeft(frequencyType),
  }
})
get('/api/room/rank/val', { type: int, roomId: opt(text) }, ({ roomId }) => {
  const before = [...users.keys()].reduce((sum, _, i) => sum + value(i), 0)
  const coinVal = before + (rooms.get(`${roomId}`)?.info.roomGiftWeekVal ?? 0)
  return { coinVal, diamondVal: Math.floor(coinVal / 2) }
})
