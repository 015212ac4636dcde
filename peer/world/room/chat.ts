import { push } from '../../link'
import { asset, get, now, origin, post, refuse, text } from '../../peer'
import { advance, SAY_HELLO } from '../money/daily'
import { gradeOf } from '../people/aristocracy'
import { play } from './faces'
import { identityIn, room, staffOnly } from './rooms'

/** What users say. All other events are the server's own. */
const sayings = [
  'RoomScreenMessageEvent',
  'RoomScreenEnterRoomMessageEvent',
  'RoomScreenExpressionEvent',
  'RoomScreenImageEvent',
]
post('/api/room/msg/push', { roomId: text, event: text, data: text }, ({ roomId, event, data, user }) => {
  if ((room(roomId).silenced.get(user.uid)?.silenceEndTime ?? 0) > now()) refuse('You may not write yet')
  if (!sayings.includes(event)) refuse('Users may not send this')
  const msg =
    event === 'RoomScreenExpressionEvent'
      ? play(data)
      : event === 'RoomScreenImageEvent'
        ? `${origin}/uploads/${data}`
        : data
  push(`room:${roomId}`, event, { from: user, msg, event })
  advance(user.uid, SAY_HELLO, roomId)
})
post('/api/room/clean', { roomId: text }, ({ roomId, user }) => {
  const here = room(roomId)
  staffOnly(here, user)
  const roomIdentity = identityIn(here, user.uid)
  push(`room:${roomId}`, 'RoomScreenSystemClear', { identity: roomIdentity, uid: user.uid, nick: user.nick })
})
/** The rules of the room, for the one who has just come. The others hear when it is a noble. */
get('/api/room/inRoom/sendScreen', { roomId: text }, ({ roomId, user }) => {
  const event = 'RoomScreenSystemNoticeEvent'
  if (gradeOf(user)) {
    const backgroundUrl = `${origin}/demo/props/midnight_bubble.webp`
    const textMap = { en: 'A noble enters', ar: 'وصل أحد النبلاء' }
    const data = { iconUrl: asset('aristocracy_icon.webp'), backgroundUrl, textMap, uid: user.uid }
    push(`room:${roomId}`, event, { event, eventId: 2, msg: `<p>${user.nick}</p>`, data })
  }
  push(
    `room:${roomId}`,
    event,
    { msg: room(roomId).info.roomDesc, event },
    { toType: 'EXCLUDE_OTHER', ids: [`${user.uid}`] },
  )
})
/** Everybody in the room sees what a user comes on. */
get('/api/room/inRoom/sendPropInfo', { roomId: text }, ({ roomId, user }) =>
  push('global', 'RoomUserPropInfoEvent', { roomId, userBaseInfo: user }),
)
post('/api/room/msg/pushWelcomeContent', { roomId: text, language: text }, ({ roomId, language, user }) => {
  const event = 'RoomScreenMessageEvent'
  const msg = language === 'ar' ? 'أهلاً وسهلاً بكم!' : 'A warm welcome to everybody!'
  push(`room:${roomId}`, event, { from: user, msg, event })
})
