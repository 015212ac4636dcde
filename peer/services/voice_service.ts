import { setTimeout as sleep } from 'node:timers/promises'

/** The network address of one user's connection, and its WebRTC parameters. */
export interface Address {
  ip: string
  port: number
  ufrag: string
  pwd: string
  fingerprint: string
  ssrc: number
}
/** Transports the sound. Each user has a line with a number. See `createVoiceMixer`. */
export interface VoiceMixer {
  open(line: number): Promise<Address>
  connect(line: number, client: unknown): Promise<void>
  /** Sends the sound of line `from` to line `to`, or silence if `from` is undefined. */
  connectLines(from: number | undefined, to: number): Promise<void>
}
export interface Socket {
  send(text: string): void
  close(): void
}
interface Member {
  readonly line: number
  socket: Socket
  channel: string
  uid: number
  address: Address
  isSpeaking: boolean
  /** The member whom this one hears. */
  other?: Member | undefined
}
interface Signal {
  _id: string
  _type: string
  _message: any
}

const KICKED = 2003

/**
 * Plays the servers of the official voice package, as far as it uses them. Each member hears only one other at a time.
 */
export class VoiceService {
  /** Delays in milliseconds: of the first server's response, of the second one's, and before a member leaves. */
  delays!: { choose: number; join: number; leave: number }
  /** Ids of the users who have joined, in order. Users who have left stay in the list. */
  joined: number[] = []
  joinedAgain: number[] = []
  readonly #members = new Set<Member>()
  readonly #addresses = new Map<string, { line: number; address: Address }>()
  #lines = 0

  constructor(private readonly mixer: VoiceMixer) {
    this.reset()
  }

  reset(): void {
    this.delays = { choose: 0, join: 0, leave: 0 }
    this.joined = []
    this.joinedAgain = []
    this.#members.clear()
  }

  /** Responds as the first server, which names the server for the channel. */
  async choose(form: string): Promise<object> {
    const { opid, request_bodies } = JSON.parse(/\{.*\}/s.exec(form)![0])
    const { uid, cname } = request_bodies[0].buffer
    const line = ++this.#lines
    const [address] = await Promise.all([this.mixer.open(line), sleep(this.delays.choose)])
    const cert = `${line}`.padStart(32, '0')
    this.#addresses.set(cert, { line, address })
    const edges_services = [{ ip: address.ip, port: address.port }]
    const answers = [4096, 4194310].map((flag) => ({
      uri: 23,
      buffer: { code: 0, flag, uid, cid: 1, cname, cert, edges_services, detail: {} },
    }))
    return { enter_ts: 1, leave_ts: 2, opid, detail: { 502: '127.0.0.1' }, response_body: answers }
  }

  /** Returns the handler for the messages of a socket. */
  connect(socket: Socket): (text: string) => Promise<void> {
    return async (text) => {
      const { _id, _type, _message } = JSON.parse(text) as Signal
      const answer = await this.#obey(socket, _type, _message ?? {})
      if (_id) socket.send(JSON.stringify({ _id, _result: 'success', _message: answer ?? {} }))
      if (/^(re)?join_v3/.test(_type)) this.#mix()
    }
  }

  /** Closes all connections, as a network failure would. */
  cut(): void {
    for (const { socket } of this.#members) socket.close()
  }

  async #obey(socket: Socket, type: string, message: any): Promise<unknown> {
    const me = [...this.#members].find((member) => member.socket === socket)
    if (type === 'join_v3') return this.#join(socket, message)
    if (type === 'rejoin_v3') return this.#joinAgain(socket, message)
    if (type === 'traffic_stats') return { peer_delay: [], B_unq: 0, B_dnq: 0 }
    if (type === 'leave') await sleep(this.delays.leave)
    if (me && type === 'leave') this.#members.delete(me)
    if (me && type === 'publish') me.isSpeaking = true
    if (me && type === 'unpublish') me.isSpeaking = false
    if (['leave', 'publish', 'unpublish'].includes(type)) this.#mix()
    return {}
  }

  async #join(socket: Socket, { channel_name: channel, ap_response, ortc }: any) {
    const { uid, cert } = ap_response
    const { line, address } = this.#addresses.get(cert)!
    await Promise.all([this.mixer.connect(line, ortc), sleep(this.delays.join)])
    for (const member of this.#members) {
      if (member.channel !== channel || member.uid !== uid) continue
      this.#members.delete(member)
      tell(member, 'on_notification', { code: KICKED })
    }
    this.#members.add({ line, socket, channel, uid, address, isSpeaking: false })
    this.joined.push(uid)
    return {
      uid,
      rejoin_token: 'again',
      ortc: {
        cname: 'sound',
        iceParameters: { iceUfrag: address.ufrag, icePwd: address.pwd, candidates: [] },
        dtlsParameters: { role: 'server', fingerprints: [{ algorithm: 'sha-256', fingerprint: address.fingerprint }] },
        rtpCapabilities: ortc.rtpCapabilities,
      },
    }
  }

  /** Handles a reconnect. The sound is still connected, but the package must be told again whom it hears. */
  #joinAgain(socket: Socket, { channel_name, uid }: any) {
    const me = [...this.#members].find((member) => member.channel === channel_name && member.uid === uid)!
    Object.assign(me, { socket, other: undefined })
    this.joinedAgain.push(uid)
    return {}
  }

  #mix() {
    for (const me of this.#members) {
      const other = [...this.#members].find(
        (member) => member !== me && member.channel === me.channel && member.isSpeaking,
      )
      if (other === me.other) continue
      if (me.other) {
        tell(me, 'on_remove_stream', { uid: me.other.uid })
        tell(me, 'on_user_offline', { uid: me.other.uid, reason: 'Quit' })
      }
      me.other = other
      this.mixer.connectLines(other?.line, me.line).catch(() => {}) // the browser may be closed already
      if (!other) continue
      const { uid } = other
      tell(me, 'on_user_online', { uid })
      tell(me, 'on_add_audio_stream', { uid, uint_id: uid, ssrcId: me.address.ssrc, cname: 'sound', pt: 111 })
    }
  }
}
const tell = ({ socket }: Member, _type: string, _message: object) => socket.send(JSON.stringify({ _type, _message }))
