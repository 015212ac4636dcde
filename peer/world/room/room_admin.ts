import { push } from '../../link'
import { bool, DAY, get, int, MINUTE, now, opt, post, refuse, table, text, type User } from '../../peer'
import { urlOf } from '../people/accounts'
import { userOf, withRelation } from '../people/relations'
import { identityIn, leaveRoom, type Room, room, showInfo, staffOnly } from './rooms'

export const someone = { roomId: text, targetUid: int }

/** Checks that a user may manage another one in a room. Refuses guests, and managers who choose the owner. */
export function staffAction(roomId: string, user: User, targetUid: number) {
  const here = room(roomId)
  staffOnly(here, user)
  if (here.info.roomUid === targetUid && user.uid !== targetUid) refuse("You can't do this to the room owner")
  return {
    here,
    target: userOf(targetUid),
    by: { operateUserBase: user, operateRoomIdentity: identityIn(here, user.uid), operateUid: user.uid },
  }
}
const seenIn = (here: Room, userBase: User) => ({
  userBase,
  roomIdentity: identityIn(here, userBase.uid),
  silenceEndTime: here.silenced.get(userBase.uid)?.silenceEndTime ?? 0,
})
get('/api/room/user/get', someone, ({ roomId, targetUid, user }) =>
  seenIn(room(roomId), withRelation(user, userOf(targetUid))),
)

for (const [action, isManager] of [
  ['add', true],
  ['cancel', false],
] as const)
  post(`/api/room/manager/${action}`, someone, ({ roomId, targetUid, user }) => {
    const { here } = staffAction(roomId, user, targetUid)
    if (here.info.roomUid !== user.uid) refuse('Only the owner can do this')
    here.managers[isManager ? 'add' : 'delete'](targetUid)
    const member = here.members.get(targetUid)
    if (member) member.roomIdentity = identityIn(here, targetUid)
    const roomIdentity = isManager ? 1000 : 0
    push(`room:${roomId}`, 'RoomIdentityUpdateEvent', { uid: targetUid, roomIdentity, authorityNick: user.nick })
    return { roomId, uid: targetUid }
  })

const blocked = table((_roomId: string) => new Map<number, object>())
/** Type of a removal without end. Other removals last a day. */
const FOR_GOOD = 2
post('/api/room/kick/out', { ...someone, type: int }, ({ roomId, targetUid, type, user }) => {
  const { here, target, by } = staffAction(roomId, user, targetUid)
  const msg = `${user.nick} has removed you from this room`
  push(`room:${roomId}`, 'RoomKickOutEvent', { msg, roomId, from: { uid: targetUid }, event: 'RoomKickOutEvent' })
  if (here.members.has(targetUid)) leaveRoom(target)
  here.kicked.set(targetUid, type === FOR_GOOD ? Infinity : now() + DAY)
  if (type === FOR_GOOD) blocked(roomId).set(targetUid, { ...seenIn(here, target), ...by })
})
get('/api/room/manager/blacklist', { roomId: text }, ({ roomId }) => [...blocked(roomId).values()])
post('/api/room/manager/removeBlacklist', someone, ({ roomId, targetUid, user }) => {
  staffAction(roomId, user, targetUid).here.kicked.delete(targetUid)
  blocked(roomId).delete(targetUid)
})

const silences = [
  { minutes: 10, en: '10 minutes', ar: '10 دقائق', tr: '10 dakika', id: '10 menit' },
  { minutes: 60, en: '1 hour', ar: 'ساعة واحدة', tr: '1 saat', id: '1 jam' },
  { minutes: 1440, en: '1 day', ar: 'يوم واحد', tr: '1 gün', id: '1 hari' },
]
get('/api/room/manager/silenceOption', {}, () =>
  silences.map(({ minutes, ...translationCopy }, i) => ({ timeType: i + 1, desc: `${minutes} min`, translationCopy })),
)
const SILENCE = { begin: 1, end: 2 }
post(
  '/api/room/manager/silence',
  { ...someone, type: int, timeType: opt(int) },
  ({ roomId, targetUid, type, timeType, user }) => {
    const { here, target, by } = staffAction(roomId, user, targetUid)
    const { minutes } = silences[(timeType ?? 1) - 1] ?? refuse('There is no such option')
    const endTime = type === SILENCE.begin ? now() + minutes * MINUTE : 0
    if (endTime) here.silenced.set(targetUid, { userBase: target, silenceEndTime: endTime, ...by })
    else here.silenced.delete(targetUid)
    push(`room:${roomId}`, 'RoomUserPublicScreenSilenceUpdate', { eventType: type, uid: targetUid, endTime })
  },
)
get('/api/room/manager/silenceList', { roomId: text }, ({ roomId }) => {
  const here = room(roomId)
  return [...here.silenced.values()].map((silence) => ({ ...seenIn(here, silence.userBase), ...silence }))
})

const settings = {
  title: opt(text),
  avatar: opt(text),
  roomDesc: opt(text),
  roomLock: opt(bool),
  roomPasswd: opt(text),
}
post('/api/room/update/info', { roomId: text, ...settings }, ({ roomId, user, ...given }) => {
  const { here } = staffAction(roomId, user, user.uid)
  const { info } = here
  const { title, avatar, roomDesc, roomLock, roomPasswd } = given
  info.title = title ?? info.title
  info.avatar = avatar ? urlOf(avatar) : info.avatar
  info.roomDesc = roomDesc ?? info.roomDesc
  info.roomLock = roomLock ?? false
  // Without a new password, the old one is kept.
  here.password = roomLock ? roomPasswd || here.password : ''
  showInfo(here)
})

post('/api/room/reconnect/report', { roomId: text }, () => null)
post('/api/room/audio-channel/report-state', { roomId: text, micStatus: text, subStatus: text }, () => true)
