import { push } from '../../link'
import { asset, get, now, origin, post, refuse, text } from '../../peer'
import { countForMission, SAY_HELLO } from '../money/daily'
import { gradeOf } from '../people/aristocracy'
import { play } from './faces'
import { identityIn, room, staffOnly } from './rooms'

/** Events that users may send to a room. All others come from the server. */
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
  countForMission(user.uid, SAY_HELLO, roomId)
})
post('/api/room/clean', { roomId: text }, ({ roomId, user }) => {
  const here = room(roomId)
  staffOnly(here, user)
  const roomIdentity = identityIn(here, user.uid)
  push(`room:${roomId}`, 'RoomScreenSystemClear', { identity: roomIdentity, uid: user.uid, nick: user.nick })
})
/** Sends the rules of the room to a user who has just entered. If the user is a noble, everybody gets a notice. */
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
/** Shows the entry effect of a user to everybody in the room. */
get('/api/room/inRoom/sendPropInfo', { roomId: text }, ({ roomId, user }) =>
  push('global', 'RoomUserPropInfoEvent', { roomId, userBaseInfo: user }),
)
post('/api/room/msg/pushWelcomeContent', { roomId: text, language: text }, ({ roomId, language, user }) => {
  const event = 'RoomScreenMessageEvent'
  const msg = language === 'ar' ? 'أهلًا وسهلًا بكم!' : 'A warm welcome to everybody!'
  push(`room:${roomId}`, event, { from: user, msg, event })
})
