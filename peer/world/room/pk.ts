import { randomUUID } from 'node:crypto'
import { push } from '../../link'
import { anyJson, get, int, list, MINUTE, now, opt, post, refuse, table, text, type User } from '../../peer'
import { userOf } from '../people/relations'
import { room, staffOnly } from './rooms'

interface Side {
  userInfo: User
  identity: number | null
  pkScore: number
  contributorList: User[]
}
interface Pk {
  pkId: string
  /** The time at which it ends. */
  countdown: number
  pkMap: Side[]
}
const EVENT = { begin: 1, score: 2, end: 3, result: 4 }
const running = table((_roomId: string): { pk?: Pk | undefined } => ({}))
const results = table((_pkId: string): { pk?: Pk } => ({}))

const tell = (roomId: string, eventType: number, pkInfo: Pk) =>
  push(`room:${roomId}`, 'RoomPkInfoUpdate', { eventType, pkInfo })

/** Adds a gift to the score of its receiver in the running PK, and puts the leader first. */
export function scorePk(roomId: string, from: User, to: number, worth: number): void {
  const { pk } = running(roomId)
  const side = pk?.pkMap.find(({ userInfo }) => userInfo.uid === to)
  if (!pk || !side) return
  side.pkScore += worth
  if (!side.contributorList.includes(from)) side.contributorList.push(from)
  pk.pkMap.sort((a, b) => b.pkScore - a.pkScore)
  tell(roomId, EVENT.score, pk)
}
function end(roomId: string, pk: Pk) {
  if (running(roomId).pk !== pk) return
  running(roomId).pk = undefined
  results(pk.pkId).pk = pk
  tell(roomId, EVENT.result, pk)
  const event = 'RoomScreenSystemNoticeEvent'
  push(`room:${roomId}`, event, { event, msg: '<p>The PK is over</p>', eventId: 1, data: { pkId: pk.pkId } })
}

post(
  '/api/room/pk/begin',
  { roomId: text, duration: int, pkUserList: list(anyJson) },
  ({ roomId, duration, pkUserList, user }) => {
    staffOnly(room(roomId), user)
    if (running(roomId).pk) refuse('PK has already started!')
    if (pkUserList.length < 2) refuse('A PK needs two sides')
    const sides = pkUserList as { uid: number; identity: number | null }[]
    const pk: Pk = {
      pkId: randomUUID(),
      countdown: now() + duration * MINUTE,
      pkMap: sides.map(({ uid, identity }) => ({
        userInfo: userOf(uid),
        identity,
        pkScore: 0,
        contributorList: [],
      })),
    }
    running(roomId).pk = pk
    tell(roomId, EVENT.begin, pk)
    setTimeout(() => end(roomId, pk), duration * MINUTE).unref()
  },
)
post('/api/room/pk/over', { roomId: text }, ({ roomId, user }) => {
  staffOnly(room(roomId), user)
  end(roomId, running(roomId).pk ?? refuse('No PK is running'))
})
/** Returns the running PK, or with `pkId` the result of an earlier one. */
get('/api/room/pk/info', { roomId: text, pkId: opt(text) }, ({ roomId, pkId }) => {
  const { pk } = pkId ? results(pkId) : running(roomId)
  return pk ? { eventType: pkId ? EVENT.result : EVENT.score, pkInfo: pk } : null
})
export const isPk = (roomId: string) => !!running(roomId).pk
