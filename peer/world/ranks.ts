import { get, int, now, opt, text, type User, users } from '../peer'
import { rooms } from './rooms'

const DAY = 86_400_000
/** Half a million for the first, less for each that follows. */
const value = (place: number) => Math.round(500_000 / (place + 1))
const ranked = <T extends object>(entries: T[]) =>
  entries.map((entry, i) => ({ ...entry, seqNo: i + 1, rankVal: value(i) }))
const untilMidnight = () => Math.floor((DAY - (now() % DAY)) / 1000)

function userRank(me: User, order: number, size: number) {
  const all = ranked(
    [...users.values()]
      .sort((a, b) => ((a.uid * order) % 25) - ((b.uid * order) % 25))
      .map((user) => ({ ...user, country: user.countryCode })),
  )
  return { rankVOs: all.slice(0, size), me: all.find(({ uid }) => uid === me.uid), countdown: untilMidnight() }
}
get('/api/rank/commonly', { rankType: int, frequencyType: int, size: int }, ({ rankType, frequencyType, size, user }) =>
  userRank(user, rankType + frequencyType, size),
)
get('/api/rank/income/commonly', { frequencyType: int, size: int }, ({ frequencyType, size, user }) =>
  userRank(user, 3 + frequencyType, size),
)
get('/api/rank/room/commonly', { size: int }, ({ size, user }) => {
  const all = ranked(
    [...rooms.values()]
      .sort((a, b) => b.info.roomGiftWeekVal - a.info.roomGiftWeekVal)
      .map(({ info }) => ({ ...info, uid: info.roomUid, userNo: info.roomNo })),
  )
  return {
    rankVOs: all.slice(0, size),
    me: all.find(({ uid }) => uid === user.uid) ?? all[0],
    countdown: untilMidnight(),
  }
})
get('/api/room/rank/val', { type: int, roomId: opt(text) }, ({ roomId }) => {
  const coinVal = rooms.get(`${roomId}`)?.info.roomGiftWeekVal ?? 0
  return { coinVal, diamondVal: Math.floor(coinVal / 2) }
})
