import { randomItem } from '#/utils/numbers'
import { push } from '../../link'
import { int, now, onReset, post, refuse, table, text, type User } from '../../peer'
import { changeBalance, positive } from '../money/wallet'
import { room } from './rooms'

const STATUS = { open: 0, running: 1, closed: 2, finished: 4 }
const SPIN = 8_000
const TIME_TO_START = 600_000

interface Player {
  uid: number
  nick: string
  avatar: string
  /** The time at which the player is out. */
  disuseTimestamp: number
}
interface Wheel {
  id: number
  roomId: string
  uid: number
  entryFee: number
  canParticipateNumber: number
  totalParticipateNumber: number
  participatingNumber: number
  wheelStatus: number
  commissionFee: number
  createTimestamp: number
  participantsInfos: Player[]
}
const wheels = table((_roomId: string): { wheel?: Wheel | undefined } => ({}))
const byId = table((_id: number): { wheel?: Wheel } => ({}))
let last = 0
onReset(() => {
  last = 0
})

const tell = (wheel: Wheel) => push(`room:${wheel.roomId}`, 'LuckyWheelInfo', JSON.stringify(wheel))
function announce(wheel: Wheel, event: string, user: User) {
  const msg = JSON.stringify({ roomId: wheel.roomId, wheelId: wheel.id })
  push(`room:${wheel.roomId}`, event, { from: user, event, msg })
}
const openWheel = (id: number) => {
  const { wheel } = byId(id)
  return wheel?.wheelStatus === STATUS.open ? wheel : refuse('This wheel has closed')
}
function join(wheel: Wheel, { uid, nick, avatar }: User) {
  if (wheel.participantsInfos.some((player) => player.uid === uid)) refuse('You are on the wheel already')
  if (wheel.participatingNumber === wheel.canParticipateNumber) refuse('The wheel is full')
  changeBalance(uid, -wheel.entryFee, 'Lucky Wheel')
  wheel.participantsInfos.push({ uid, nick, avatar, disuseTimestamp: 0 })
  wheel.participatingNumber = wheel.totalParticipateNumber = wheel.participantsInfos.length
  wheel.commissionFee = Math.floor(wheel.participatingNumber * wheel.entryFee * 0.9)
}

post(
  '/api/wheel/createLuckyWheel',
  { roomId: text, entryFee: positive, canParticipateNumber: positive },
  ({ roomId, entryFee, canParticipateNumber, user }) => {
    if (wheels(room(roomId).info.roomId).wheel) refuse('This room has a wheel already')
    const wheel: Wheel = {
      id: ++last,
      roomId,
      uid: user.uid,
      entryFee,
      canParticipateNumber,
      ...{ totalParticipateNumber: 0, participatingNumber: 0, commissionFee: 0 },
      wheelStatus: STATUS.open,
      createTimestamp: now(),
      participantsInfos: [],
    }
    join(wheel, user)
    wheels(roomId).wheel = byId(wheel.id).wheel = wheel
    announce(wheel, 'LuckyWheelStartContent', user)
    setTimeout(() => {
      if (wheels(roomId).wheel !== wheel || wheel.wheelStatus !== STATUS.open) return
      callOff(wheel)
      announce(wheel, 'LuckyWheelCancelContent', user)
    }, TIME_TO_START).unref()
    return wheel
  },
)
post('/api/wheel/getLuckyWheelDetail', { roomId: text }, ({ roomId }) => wheels(roomId).wheel)
post('/api/wheel/joinLuckyWheel', { wheelId: int }, ({ wheelId, user }) => {
  const wheel = openWheel(wheelId)
  join(wheel, user)
  tell(wheel)
})
post('/api/wheel/cancelLuckyWheel', { wheelId: int }, ({ wheelId, user }) => {
  const wheel = openWheel(wheelId)
  if (wheel.uid !== user.uid) refuse('This is not your wheel')
  callOff(wheel)
})
function callOff(wheel: Wheel) {
  for (const { uid } of wheel.participantsInfos) changeBalance(uid, wheel.entryFee, 'Lucky Wheel closed')
  close(wheel, STATUS.closed)
}
function close(wheel: Wheel, status: number) {
  wheel.wheelStatus = status
  wheels(wheel.roomId).wheel = undefined
  tell(wheel)
}
post('/api/wheel/startLuckyWheel', { wheelId: int }, ({ wheelId, user }) => {
  const wheel = openWheel(wheelId)
  if (wheel.uid !== user.uid) refuse('This is not your wheel')
  if (wheel.participatingNumber < 3) refuse('At least 3 players are needed')
  wheel.wheelStatus = STATUS.running
  spin(wheel)
})
/** Chooses the player who is out next, until one is left. That player wins 90% of all entry fees. */
function spin(wheel: Wheel) {
  const { participantsInfos: players } = wheel
  if (players.length === 1) {
    changeBalance(players[0]!.uid, wheel.commissionFee, 'Lucky Wheel won')
    return close(wheel, STATUS.finished)
  }
  const next = randomItem(players)!
  next.disuseTimestamp = now() + SPIN
  tell(wheel)
  setTimeout(() => {
    if (byId(wheel.id).wheel !== wheel) return // the peer was reset
    players.splice(players.indexOf(next), 1)
    spin(wheel)
  }, SPIN).unref()
}
