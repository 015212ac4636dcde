import { push } from '../../link'
import { bool, get, int, origin, post, table, text, type User, users } from '../../peer'
import { room, showSeats, staffOnly } from './rooms'

/** Gifts for the users on a room's seats: receiver, then sender, then value. */
const charm = table((_roomId: string) => ({ isEnabled: true, given: new Map<number, Map<number, number>>() }))

/** Adds a gift to the charm of its receiver, if they are on a seat. */
export function addCharm(roomId: string, from: User, to: number, worth: number): void {
  const here = room(roomId)
  const seat = here.seats.find((one) => one.roomUserBaseDto?.userBase.uid === to)
  if (!seat) return
  seat.charmValue += worth
  const { given } = charm(roomId)
  const supporters = given.get(to) ?? new Map<number, number>()
  given.set(to, supporters.set(from.uid, (supporters.get(from.uid) ?? 0) + worth))
  showSeats(here)
}

get('/api/room/mic/charm/isEnable', { roomId: text }, ({ roomId }) => charm(roomId).isEnabled)
get('/api/room/mic/charm/updateStatus', { roomId: text, enable: bool }, ({ roomId, enable, user }) => {
  staffOnly(room(roomId), user)
  charm(roomId).isEnabled = enable
  push(`room:${roomId}`, 'RoomMicCharmIsEnableEvent', enable)
  return enable
})
get('/api/room/mic/charm/rank', { roomId: text, targetUid: int }, ({ roomId, targetUid, user }) => {
  const supporters = [...(charm(roomId).given.get(targetUid) ?? [])].sort(([, a], [, b]) => b - a)
  return {
    charmValue: supporters.reduce((sum, [, worth]) => sum + worth, 0),
    myContributor: supporters.find(([uid]) => uid === user.uid)?.[1] ?? 0,
    ratio: 1,
    rule: `${origin}/h5/userlevel/index.html`,
    contributors: supporters.map(([uid, charmValue]) => {
      const { nick, avatar } = users.get(uid)!
      return { uid, avatar, nickName: nick, charmValue }
    }),
  }
})
post('/api/room/mic/charm/switch', { roomId: text, digitalCurrency: int }, ({ roomId, digitalCurrency, user }) => {
  staffOnly(room(roomId), user)
  room(roomId).currency = digitalCurrency
  push(`room:${roomId}`, 'RoomMicCharmUpdate', digitalCurrency)
})
