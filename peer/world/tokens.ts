import { randomUUID } from 'node:crypto'
import { get, origin, text } from '../peer'
import { pass, ticket } from '../seal'
import { announceNoble } from './people/aristocracy'

get('/config/long-link-url', {}, () => `${origin.replace('http', 'ws')}/link`)
get('/game/token', {}, ({ user }) => ticket(user.uid, 'game'))
get('/token/long-link', {}, ({ user }) => {
  announceNoble(user)
  return ticket(user.uid, 'link', randomUUID())
})
/** Personal channels are for their owner only. */
get('/api/room/genGlobalToken', { channel: text }, ({ channel, user }) => {
  const [, owner = user.uid] = /^(?:global|game):(.*)/.exec(channel) ?? []
  return `${owner}` === `${user.uid}` ? ticket(user.uid, channel, randomUUID()) : null
})
get('/token/tim', {}, ({ user }) => ({ appID: 0, token: pass(user.uid, `im:${user.uid}`) }))
get('/api/agora/token', { roomId: text }, ({ roomId, user }) => pass(user.uid, `voice:${roomId}`))
