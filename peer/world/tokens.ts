import { randomUUID } from 'node:crypto'
import { get, origin, refuse, text } from '../peer'
import { createToken, pass } from '../seal'
import { announceNoble } from './people/aristocracy'
import { mayReceive } from './room/rooms'

get('/config/long-link-url', {}, () => `${origin.replace('http', 'ws')}/link`)
get('/game/token', {}, ({ user }) => createToken(user.uid, 'game'))
get('/token/long-link', {}, ({ user }) => {
  announceNoble(user)
  return createToken(user.uid, 'link', randomUUID())
})
/** A user's own channels are only for that user. The channels of a locked room are only for people in it. */
get('/api/room/genGlobalToken', { channel: text }, ({ channel, user }) => {
  const [kind, name] = channel.split(':')
  const isOpen = name === undefined || (kind === 'room' ? mayReceive(name, user) : name === `${user.uid}`)
  return isOpen ? createToken(user.uid, channel, randomUUID()) : null
})
get('/token/tim', {}, ({ user }) => ({ appID: 0, token: pass(user.uid, `im:${user.uid}`) }))
get('/api/agora/token', { roomId: text }, ({ roomId, user }) =>
  mayReceive(roomId, user) ? pass(user.uid, `voice:${roomId}`) : refuse('You are not in this room'),
)
