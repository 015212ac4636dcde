import { push } from '../../link'
import { int, post, refuse, table, text, type User } from '../../peer'

const INSISTS = 2
/** The user who plays music in a room. */
const players = table((_roomId: string): { player?: User | undefined } => ({}))
post('/api/room/openPlayer', { roomId: text, opType: int }, ({ roomId, opType, user }) => {
  const { player } = players(roomId)
  if (player && player !== user && opType !== INSISTS) refuse(`${player.nick} is playing music. Take over?`, 4062)
  if (player && player !== user) push(`global:${player.uid}`, 'RoomClosePlayerEvent', { roomId })
  players(roomId).player = user
})
post('/api/room/closePlayer', { roomId: text }, ({ roomId, user }) => {
  if (players(roomId).player === user) players(roomId).player = undefined
})
