import { push } from '../../link'
import { get, MINUTE, now, onReset, origin, post, refuse, table, text, type User, users } from '../../peer'
import { createToken, decrypt, encrypt, pass } from '../../seal'
import { countForMission, TAKE_A_SEAT } from '../money/daily'
import { isDeleted, urlOf } from '../people/accounts'
import { people } from '../people/people'

export interface Member {
  userBase: User
  roomIdentity: 'ROOM_OWNER' | 'ROOM_MANAGER' | 'ROOM_AUDIENCE'
  seen: number
}
export interface Seat {
  position: number
  isLock: boolean
  isMute: boolean
  charmValue: number
  roomUserBaseDto?: Member
}
/** A user who may not write in a room, until when, and who decided it. */
interface Silence {
  userBase: User
  silenceEndTime: number
  [more: string]: unknown
}
export type Room = ReturnType<typeof newRoom>

export const freeSeats = (length: number) =>
  Array.from({ length }, (_, position): Seat => ({ position, isLock: false, isMute: false, charmValue: 0 }))
const newRoom = (number: number, owner: User, title: string, roomDesc: string, avatar: string) => ({
  /** Everything that guests may know. */
  info: {
    roomId: `${number}`,
    roomNo: 90_000 + number,
    roomUid: owner.uid,
    title,
    roomDesc,
    avatar,
    country: `${owner.countryCode}`,
    roomTypeValue: 1,
    roomLock: false,
    roomPasswd: '',
    quickWelcomeStr: '',
    backgroundUrl: '',
    roomGiftWeekVal: 0,
  },
  /** Encrypted. Empty if the room has none. */
  password: '',
  members: new Map<number, Member>(),
  managers: new Set<number>(),
  /** Removed users, each with the time from which they may come back. */
  kicked: new Map<number, number>(),
  silenced: new Map<number, Silence>(),
  seats: freeSeats(8),
  /** The game that is open in the seat area. */
  lobby: { status: 0, lobbyType: 0 },
  /** The currency in which seats count gifts: 1 for coins, 2 for diamonds. */
  currency: 1,
  /** The room's popularity without any gifts. */
  basePopularity: 0,
})
export const rooms = new Map<string, Room>()
/** The room that a user is in. The user's own `roomId` is the room that they own. */
export const currentRooms = new Map<number, string>()
export const room = (roomId: string) => rooms.get(roomId) ?? refuse('This room is closed')
function openRoom(
  owner: User,
  title = `${owner.nick}'s room`,
  roomDesc = 'Be kind to each other',
  avatar = owner.avatar,
): string {
  const opened = newRoom(500 + rooms.size, owner, title, roomDesc, urlOf(avatar))
  rooms.set(opened.info.roomId, opened)
  owner.roomId = opened.info.roomId
  return opened.info.roomId
}
onReset(() => {
  rooms.clear()
  currentRooms.clear()
  for (const [i, owner] of [...users.values()].entries()) {
    const { title, cover, roomTypeValue } = people[i]!.room
    const opened = room(openRoom(owner, title, undefined, `${origin}/demo/covers/${cover}.webp`))
    opened.info.roomTypeValue = roomTypeValue
    opened.basePopularity = i < QUIET_ROOMS ? 900 - 100 * i : 52_000 - 1_730 * i
    if (i >= QUIET_ROOMS) addAudience(opened, i)
  }
  room('500').basePopularity = 99_000
  room('501').info.roomLock = true
  room('501').password = encrypt('1234')
})
/** Number of rooms and users that are left to people who sign in. In the other rooms, simulated users listen. */
const QUIET_ROOMS = 10
function addAudience({ info, members, seats }: Room, i: number) {
  const company = [...users.values()].slice(QUIET_ROOMS)
  for (let k = 0; k < 3 + (i % 5); k++) {
    const userBase = company[(i + k * 5) % company.length]!
    const roomIdentity = userBase.uid === info.roomUid ? 'ROOM_OWNER' : 'ROOM_AUDIENCE'
    const member: Member = { userBase, roomIdentity, seen: Number.POSITIVE_INFINITY }
    members.set(userBase.uid, member)
    if (!currentRooms.has(userBase.uid)) currentRooms.set(userBase.uid, info.roomId)
    if (k < i % 4) seats[k * 2]!.roomUserBaseDto = member
  }
}
/** Returns the popularity of a room. Lists show the most popular rooms first. */
export const heat = ({ basePopularity, info }: Room) => basePopularity + info.roomGiftWeekVal
export const byHeat = () =>
  [...rooms.values()].filter(({ info }) => !isDeleted(info.roomUid)).sort((a, b) => heat(b) - heat(a))
post('/api/room/openRoom', { title: text, roomDesc: text, avatar: text }, ({ user, title, roomDesc, avatar }) =>
  openRoom(user, title, roomDesc, avatar),
)
/** Rooms that a user follows, and rooms that they have visited. */
export const roomHistory = table((_uid: number) => ({ followed: new Set<string>(), visited: new Set<string>() }))
/** Returns the room's information. Only the owner and the managers get the password. */
const infoFor = (user: User, here: Room) =>
  identityIn(here, user.uid) === 'ROOM_AUDIENCE' ? here.info : { ...here.info, roomPasswd: here.password }
get('/api/room/get/info', { roomId: text }, ({ roomId, user }) => ({
  roomInfoDTO: { ...infoFor(user, room(roomId)), isFollow: roomHistory(user.uid).followed.has(roomId) },
}))
post('/api/follow/room/saveFollow', { roomId: text }, ({ roomId, user }) => {
  roomHistory(user.uid).followed.add(room(roomId).info.roomId)
})
get('/api/room/getHotScore', { roomId: text }, ({ roomId }) => heat(room(roomId)))
post('/api/room/mode/get', {}, () => 0)

export const identityIn = ({ info, managers }: Room, uid: number): Member['roomIdentity'] =>
  info.roomUid === uid ? 'ROOM_OWNER' : managers.has(uid) ? 'ROOM_MANAGER' : 'ROOM_AUDIENCE'
export function staffOnly(here: Room, { uid }: User): void {
  if (identityIn(here, uid) === 'ROOM_AUDIENCE') refuse('Only the owner and the admins can do this')
}

post('/api/room/inRoom', { roomId: text, roomPasswd: text }, ({ roomId, roomPasswd, user }) => {
  const entered = room(roomId)
  const { info, members, kicked, silenced } = entered
  const identity = identityIn(entered, user.uid)
  if ((kicked.get(user.uid) ?? 0) > now()) refuse('', 4010)
  if (info.roomLock && identity !== 'ROOM_OWNER') {
    if (!roomPasswd) refuse('', 4011)
    if (decrypt(roomPasswd) !== decrypt(entered.password)) refuse('Wrong password', 4012)
  }
  leaveRoom(user)
  currentRooms.set(user.uid, roomId)
  roomHistory(user.uid).visited.add(roomId)
  members.set(user.uid, { userBase: user, roomIdentity: identity, seen: Date.now() })
  showAudience(entered)
  const channel = `room:${roomId}`
  return {
    roomId,
    identity,
    longLinkToken: createToken(user.uid, channel),
    agoraToken: pass(user.uid, `voice:${roomId}`),
    digitalCurrency: entered.currency,
    ...entered.lobby,
    silenceEndTime: silenced.get(user.uid)?.silenceEndTime ?? 0,
  }
})
get('/api/room/exist_in_room', { roomId: text }, ({ roomId, user }) => room(roomId).members.has(user.uid))
post('/api/room/outRoom', { roomId: text }, ({ roomId, user }) => {
  if (currentRooms.get(user.uid) === roomId) leaveRoom(user)
})
export function leaveRoom(user: User) {
  const left = rooms.get(currentRooms.get(user.uid) ?? '')
  if (!left) return
  currentRooms.delete(user.uid)
  left.members.delete(user.uid)
  showAudience(left)
  leaveSeat(left, user)
}

/** Keeps a user in a room. After 100 seconds without a heartbeat, as when the window was closed, the user leaves. */
post('/api/room/mic/heartbeat', { roomId: text }, ({ roomId, user }) => {
  const member = room(roomId).members.get(user.uid)
  if (member) member.seen = Date.now()
  if (seatOf(room(roomId), user)) countForMission(user.uid, TAKE_A_SEAT, Math.floor(now() / MINUTE))
  return !!member
})
setInterval(() => {
  for (const { members } of rooms.values())
    for (const { userBase, seen } of members.values()) if (seen < Date.now() - 100_000) leaveRoom(userBase)
}, 10_000).unref()

const topAudience = ({ members }: Room) => ({
  roomAudience: [...members.values()].slice(0, 3),
  audienceCount: members.size,
})
const showAudience = (shown: Room) => push(`room:${shown.info.roomId}`, 'RoomAudienceUpdateEvent', topAudience(shown))
get('/api/room/audienceTop3', { roomId: text }, ({ roomId }) => topAudience(room(roomId)))
get('/api/room/list/audience', { roomId: text }, ({ roomId }) => [...room(roomId).members.values()])
get('/api/room/manager/get/info', { roomId: text }, ({ roomId }) =>
  [...room(roomId).managers].map((uid) => ({ userBase: users.get(uid), roomIdentity: 'ROOM_MANAGER' })),
)

/** Sends the title, cover and settings of a room to everybody in it. */
export const showInfo = ({ info }: Room) =>
  push(`room:${info.roomId}`, 'RoomConfigUpdateEvent', {
    event: 'RoomConfigUpdateEvent',
    room: {
      ...info,
      id: info.roomId,
      uid: info.roomUid,
      type: info.roomTypeValue,
      isLock: info.roomLock,
      lockPasswd: '',
      ...{ valid: true, manageMax: 10, createTime: 0, updateTime: now(), recType: 0 },
    },
  })
/** Whether a user may receive the sound and the events of a room. If it is locked, they must be in it or own it. */
export const mayReceive = (roomId: string, { uid }: User): boolean => {
  const { info, members } = room(roomId)
  return !info.roomLock || info.roomUid === uid || members.has(uid)
}
/** Changes the background of the owner's room. An empty address removes it. */
export function setBackground(owner: User, backgroundUrl: string, by = owner): void {
  const own = rooms.get(`${owner.roomId}`)
  if (!own) return
  staffOnly(own, by)
  own.info.backgroundUrl = backgroundUrl
  showInfo(own)
}
export const showSeats = ({ info, seats }: Room) =>
  push(`room:${info.roomId}`, 'RoomMicUpdateEvent', { micListInfo: seats })
export const seatOf = ({ seats }: Room, { uid }: User) =>
  seats.find((seat) => seat.roomUserBaseDto?.userBase.uid === uid)
export function leaveSeat(here: Room, user: User): void {
  const seat = seatOf(here, user)
  if (!seat) return
  delete seat.roomUserBaseDto
  seat.charmValue = 0
  showSeats(here)
}
