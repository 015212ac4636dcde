import { push } from '../../link'
import { bool, get, int, post, refuse, text } from '../../peer'
import { someone, staffAction } from './room_admin'
import { freeSeats, leaveSeat, type Room, room, seatOf, showSeats, staffOnly } from './rooms'

const place = { roomId: text, position: int }
const seatAt = ({ seats }: Room, position: number) => seats[position] ?? refuse('There is no such seat')

get('/api/room/mic/list/info', { roomId: text }, ({ roomId }) => room(roomId).seats)
post('/api/room/mic/up', place, ({ roomId, position, user }) => {
  const here = room(roomId)
  const seat = seatAt(here, position)
  if ((seat.isLock && here.info.roomUid !== user.uid) || seat.roomUserBaseDto) refuse('This seat is taken')
  const member = here.members.get(user.uid) ?? refuse('You are not in this room')
  delete seatOf(here, user)?.roomUserBaseDto
  seat.roomUserBaseDto = member
  showSeats(here)
  return { roomId, uid: user.uid }
})
post('/api/room/mic/down', place, ({ roomId, user }) => {
  leaveSeat(room(roomId), user)
  return { roomId, uid: user.uid }
})
for (const isMute of [true, false])
  post(`/api/room/mic/${isMute ? 'mute' : 'unmute'}`, place, ({ roomId, position, user }) => {
    const here = room(roomId)
    const seat = seatAt(here, position)
    if (seat !== seatOf(here, user)) staffOnly(here, user)
    seat.isMute = isMute
    showSeats(here)
    return true
  })
post('/api/room/mic/lock', { ...place, isLock: bool }, ({ roomId, position, isLock, user }) => {
  const here = room(roomId)
  staffOnly(here, user)
  seatAt(here, position).isLock = isLock
  showSeats(here)
  return { roomId, uid: user.uid }
})

post('/api/room/mic/kick/down', { ...someone, position: int }, ({ roomId, targetUid, user }) => {
  const { here, target } = staffAction(roomId, user, targetUid)
  leaveSeat(here, target)
  push(`room:${roomId}`, 'RoomMicKickOutEvent', { uid: targetUid })
  return { roomId, uid: targetUid }
})
post('/api/room/mic/invite/up', someone, ({ roomId, targetUid, user }) => {
  staffOnly(room(roomId), user)
  push(`room:${roomId}`, 'RoomMicInviteUpEvent', { uid: targetUid, nick: user.nick })
})
const layouts = [4, 8, 10, 12, 15, 20]
post('/api/room/mic/adjust', { roomId: text, micType: int }, ({ roomId, micType, user }) => {
  const { here } = staffAction(roomId, user, user.uid)
  const count = layouts[micType - 1] ?? refuse('There is no such layout')
  for (const { roomUserBaseDto } of here.seats.splice(count))
    if (roomUserBaseDto) push(`room:${roomId}`, 'AdjustRoomMicKickOutEvent', { uid: roomUserBaseDto.userBase.uid })
  here.seats.push(...freeSeats(count).slice(here.seats.length))
  showSeats(here)
})
