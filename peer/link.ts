import { randomUUID } from 'node:crypto'
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import protobuf from 'protobufjs'
import { type WebSocket, WebSocketServer } from 'ws'
import { inLanguage, userLanguages } from './languages'
import { now, onReset, refuse, run } from './peer'
import { respond } from './respond'
import { holder } from './seal'

/** The messages of the Centrifugo protocol that the client uses. */
const protocol = protobuf.parse(`
  syntax = "proto3";
  message Command {
    uint32 id = 1; Connect connect = 4; Subscribe subscribe = 5; Subscribe unsubscribe = 6; Publish publish = 7; Rpc rpc = 13;
  }
  message Connect { string token = 1; }
  message Subscribe { string channel = 1; string token = 2; }
  message Publish { string channel = 1; bytes data = 2; }
  message Rpc { bytes data = 1; string method = 2; }

  message Reply {
    uint32 id = 1; Error error = 2; Push push = 4; Connected connect = 5; Done subscribe = 6; Done unsubscribe = 7; Done publish = 8; Rpc rpc = 13;
  }
  message Error { uint32 code = 1; string message = 2; }
  message Push { string channel = 2; Publication pub = 4; }
  message Publication { bytes data = 4; }
  message Connected { string client = 1; uint32 ping = 7; bool pong = 8; }
  message Done {}
`).root
const Command = protocol.lookupType('Command')
const Reply = protocol.lookupType('Reply')
const frame = (reply: object) => Reply.encodeDelimited(reply).finish()

interface Link {
  socket: WebSocket
  uid: number
}
const links = new Set<Link>()
const channels = new Map<string, Set<Link>>()

/**
 * Sends an event to all subscribers of a channel. With `{ toType: 'EXCLUDE_OTHER', ids: ['1001'] }` in the envelope,
 * the clients of other users ignore it.
 */
export function push(channel: string, event: string, payload: unknown, envelope: object = {}): void {
  const news = { event, payload, timestamp: now(), toType: 'ALL', msgId: randomUUID(), ...envelope }
  const isOfUsers = event === 'RoomScreenMessageEvent' || channel.startsWith('im:')
  const frames = new Map<unknown, Uint8Array>()
  for (const { socket, uid } of channels.get(channel) ?? []) {
    const language = isOfUsers ? 'en' : userLanguages.get(uid)
    if (!frames.has(language)) frames.set(language, published(channel, Buffer.from(inLanguage(news, language))))
    socket.send(frames.get(language)!)
  }
}
const published = (channel: string, data: Uint8Array) => frame({ push: { channel, pub: { data } } })
/** Returns the ids of the users who have subscribed to a channel. */
export const listeners = (channel: string) => [...(channels.get(channel) ?? [])].map(({ uid }) => uid)

interface Ask {
  channel: string
  token: string
  method: string
  data: Uint8Array
}
/** Calls that only the messaging service itself may make. Clients are refused; tests use `peer.as`. */
const ofService = ['im/receive', 'im/moderate']
const commands: Record<string, (link: Link, ask: Ask) => unknown> = {
  connect(link, { token }) {
    link.uid = holder(token, 'link') ?? refuse('invalid token', 101)
    return { client: randomUUID(), ping: 25, pong: true }
  },
  subscribe(link, { channel, token }) {
    if (holder(token, channel) !== link.uid) refuse(`${channel}: permission denied`, 103)
    channels.set(channel, (channels.get(channel) ?? new Set()).add(link))
  },
  unsubscribe: (link, { channel }) => {
    channels.get(channel)?.delete(link)
  },
  publish(link, { channel, data }) {
    if (!channel.startsWith('voice:') || !channels.get(channel)?.has(link)) refuse(`${channel}: permission denied`, 103)
    const message = published(channel, data)
    for (const { socket } of channels.get(channel)!) socket.send(message)
  },
  async rpc({ uid }, { method, data }) {
    if (ofService.includes(method)) refuse(`${method}: permission denied`, 103)
    const result = await run(`RPC ${method}`, JSON.parse(`${Buffer.from(data)}`), uid)
    return { data: Buffer.from(JSON.stringify(result ?? null)) }
  },
}
/** One-time tokens that were refused once. They are never accepted again, so the client has to fetch a new one. */
const refused = new Set<string>()
onReset(() => refused.clear())

async function obey(link: Link, { id, ...command }: { id: number; [kind: string]: unknown }) {
  const [kind, ask] = (Object.entries(command)[0] ?? []) as [string?, Ask?]
  if (!kind || !ask) return // the client's answer to a ping
  const request = {
    method: kind,
    path: ask.channel || ask.method || kind,
    query: '',
    headers: {},
    body: `${Buffer.from(ask.data ?? '')}`,
  }
  const answer = await respond(request, () => {
    if (refused.has(ask.token)) refuse('this token was refused', 109)
    return links.has(link) && commands[kind]!(link, ask)
  })
  if (!answer) return link.socket.terminate()
  const { code, message, data } = answer
  if (code !== 200 && ask.token?.split('.')[1]) refused.add(ask.token)
  link.socket.send(frame({ id, ...(code === 200 ? { [kind]: data ?? {} } : { error: { code, message } }) }))
}

const server = new WebSocketServer({ noServer: true })
export function accept(request: IncomingMessage, stream: Duplex, head: Buffer): void {
  if (state === 'refused') return void stream.destroy()
  server.handleUpgrade(request, stream, head, (socket) => {
    const link: Link = { socket, uid: 0 }
    links.add(link)
    let done: Promise<unknown> = Promise.resolve()
    socket.on('message', (data: Buffer) => {
      try {
        for (const reader = protobuf.Reader.create(data); reader.pos < reader.len; ) {
          const command = Command.decodeDelimited(reader)
          done = done.then(() => obey(link, command as never))
        }
      } catch {
        socket.terminate()
      }
    })
    socket.on('error', () => {}) // a close event follows
    socket.on('close', () => {
      links.delete(link)
      for (const channel of channels.values()) channel.delete(link)
    })
  })
}

/** New connections can be refused, or connections can be left without pings. */
let state: 'open' | 'silent' | 'refused' = 'open'
export const setLinks = (next: typeof state) => {
  state = next
}
/** Closes all connections, or those of one user. After a code from 3500 to 3999, the client doesn't reconnect. */
export function cutLinks(uid?: number, code?: number): void {
  for (const link of links)
    if (!uid || link.uid === uid) code ? link.socket.close(code, 'closed') : link.socket.terminate()
}
onReset(() => {
  state = 'open'
  cutLinks()
})
setInterval(() => {
  if (state !== 'silent') for (const { socket } of links) socket.send(frame({}))
}, 25_000).unref()
