import { Centrifuge, type Subscription, SubscriptionState } from 'centrifuge/build/protobuf'
import { ConfigApi } from '#/services/api/config_api'
import { toSecureUrl } from '#/services/long_link/to_secure_url'
import type { VoiceStatistics } from '#/voice_debug_panel/agora_debug_panel_controller'
import { waitForTap } from './blocked_sound'
import type { VoiceEngine, VoiceEvents } from './voice_engine'

interface Signal {
  from: string
  uid: number
  to?: string
  /**
   * The number of a WebRTC offer. The answer to that offer repeats it, so that an answer to an older one can be
   * ignored.
   */
  offer?: number | undefined
  sdp?: RTCSessionDescriptionInit
  volume?: number
}

const THROWN_OUT = 'thrown out'

/**
 * Sends and plays voice without a media server: each speaker sends their voice directly to every other browser window
 * in the channel.
 */
export class MeshVoiceEngine implements VoiceEngine {
  #channel: Channel | undefined
  readonly #speaker = { isMuted: false }

  constructor(private readonly events: VoiceEvents) {}

  async joinChannel(token: string, channelId: string, uid: number): Promise<void> {
    void this.leaveChannel()
    const changed: VoiceEvents['connectionStateChanged'] = (state, reason) => {
      if (channel !== this.#channel) return
      if (reason === THROWN_OUT) this.events.thrownOut()
      this.events.connectionStateChanged(state, reason)
    }
    const channel = new Channel(uid, this.#speaker, changed, this.events.userChanged)
    this.#channel = channel
    this.events.connectionStateChanged('connecting', 'join')
    const url = toSecureUrl(await ConfigApi.getLongLinkUrl())
    if (channel !== this.#channel) throw new Error('left during the join')
    await channel.join(url, token, channelId)
  }

  async leaveChannel(): Promise<void> {
    const channel = this.#channel
    if (!channel) return
    this.#channel = undefined
    this.events.connectionStateChanged('disconnected', 'leave')
    await channel.leave()
  }

  async publish(track: MediaStreamTrack): Promise<void> {
    if (!this.#channel) throw new Error('not in a channel')
    await this.#channel.send(track)
  }

  async unpublish(): Promise<void> {
    await this.#channel?.send(undefined)
  }

  muteAllRemoteAudioStreams(isMuted: boolean): void {
    this.#speaker.isMuted = isMuted
    this.#channel?.applySpeaker()
  }

  async renewToken(): Promise<void> {}

  volumes(): Map<number, number> {
    return this.#channel?.volumes() ?? new Map()
  }

  async statistics(): Promise<VoiceStatistics> {
    const statistics = {
      networkQuality: {},
      rtcStats: { received: 0, sent: 0 },
      localAudioStats: {},
      remoteAudioStats: {} as Record<string, object>,
    }
    for (const [uid, report] of (await this.#channel?.reports()) ?? [])
      for (const stats of report.values()) {
        if (stats.type === 'inbound-rtp') statistics.remoteAudioStats[uid] = stats
        if (stats.type === 'outbound-rtp') statistics.localAudioStats = stats
        if (stats.type === 'transport') {
          statistics.rtcStats.received += stats.bytesReceived
          statistics.rtcStats.sent += stats.bytesSent
        }
      }
    return statistics
  }
}

/** Another browser window in the voice channel. */
interface Other {
  readonly uid: number
  readonly sound: HTMLAudioElement
  /** Settles when the latest signal from this window has been processed. Signals are processed in order. */
  work: Promise<unknown>
  volume: number
  in?: RTCPeerConnection
  out?: RTCPeerConnection
  offer?: number | undefined
}

class Channel {
  readonly #me = crypto.randomUUID()
  readonly #others = new Map<string, Other>()
  #link: Centrifuge | undefined
  #room: Subscription | undefined
  #track: MediaStreamTrack | undefined
  #offers = 0

  constructor(
    private readonly uid: number,
    private readonly speaker: { readonly isMuted: boolean },
    private readonly changed: VoiceEvents['connectionStateChanged'],
    private readonly userChanged: VoiceEvents['userChanged'],
  ) {}

  async join(url: string, token: string, channelId: string): Promise<void> {
    const [pass = '', key = ''] = token.split(' ')
    this.#link = new Centrifuge(url, { getToken: async () => pass, maxReconnectDelay: 2000 })
    this.#link.on('disconnected', ({ reason }) => this.changed('disconnected', reason))
    this.#room = this.#link.newSubscription(`voice:${channelId}`, { getToken: async () => key })
    let isIn = false
    this.#room.on('subscribing', ({ reason }) => this.changed(isIn ? 'reconnecting' : 'connecting', reason))
    this.#room.on('subscribed', () => {
      isIn = true
      this.changed('connected', '')
      this.#sendSignal('hello').catch(() => {})
    })
    this.#room.on('publication', ({ data }) => {
      const { event, payload } = JSON.parse(new TextDecoder().decode(data))
      if (payload.from !== this.#me && (payload.to ?? this.#me) === this.#me) this.#receiveSignal(event, payload)
    })
    this.#link.connect()
    this.#room.subscribe()
    await this.#room.ready()
  }

  async leave(): Promise<void> {
    this.#room?.removeAllListeners()
    for (const id of [...this.#others.keys()]) this.#forget(id)
    await this.#sendSignal('bye').catch(() => {})
    this.#link?.disconnect()
  }

  /** Sends a track with the user's voice to all others in the channel. With undefined, stops sending. */
  async send(track: MediaStreamTrack | undefined): Promise<void> {
    this.#track = track
    for (const other of this.#others.values()) other.out?.close()
    if (track) for (const id of this.#others.keys()) void this.#offer(id)
    else await this.#sendSignal('silence').catch(() => {})
  }

  applySpeaker(): void {
    for (const { sound } of this.#others.values()) sound.muted = this.speaker.isMuted
  }

  volumes(): Map<number, number> {
    return new Map(
      [...this.#others.values()].map(({ uid, volume, in: line }) => {
        const source = line?.getReceivers()[0]?.getSynchronizationSources()[0]
        return [uid, source ? (source.audioLevel ?? 0) : volume / 255]
      }),
    )
  }

  /** Returns the statistics of each connection, together with the id of the other user. */
  reports(): Promise<(readonly [uid: number, RTCStatsReport])[]> {
    const lines = [...this.#others.values()].flatMap((other) =>
      [other.in, other.out].flatMap((line) => (line ? [[other.uid, line] as const] : [])),
    )
    return Promise.all(lines.map(async ([uid, line]) => [uid, await line.getStats()] as const))
  }

  async #sendSignal(event: string, more: Partial<Signal> = {}) {
    if (this.#room?.state !== SubscriptionState.Subscribed) throw new Error('not connected')
    const payload = { from: this.#me, uid: this.uid, ...more }
    await this.#room.publish(new TextEncoder().encode(JSON.stringify({ event, payload })))
  }

  #receiveSignal(event: string, signal: Signal) {
    if (event === 'bye') {
      this.userChanged('user_offline', signal.uid)
      return this.#forget(signal.from)
    }
    if (event === 'hello' && !signal.to && signal.uid === this.uid) {
      void this.leave()
      return this.changed('disconnected', THROWN_OUT)
    }
    if (!this.#others.has(signal.from)) this.userChanged('user_joined', signal.uid)
    const other = this.#others.get(signal.from) ?? {
      uid: signal.uid,
      sound: new Audio(),
      work: Promise.resolve(),
      volume: 0,
    }
    this.#others.set(signal.from, other)
    other.work = other.work.then(() => this.#processSignal(event, signal, other)).catch(() => {})
  }

  async #processSignal(event: string, { from, to, offer, sdp, volume = 0 }: Signal, other: Other) {
    if (other !== this.#others.get(from)) return
    if (event === 'speaking') other.volume = volume
    if (event === 'answer' && offer === other.offer) await other.out?.setRemoteDescription(sdp!)
    if (event === 'silence') {
      this.userChanged('user_unpublished', other.uid)
      other.in?.close()
      delete other.in
    }
    if (event === 'offer') {
      this.userChanged('user_published', other.uid)
      other.in?.close()
      const line = (other.in = new RTCPeerConnection())
      line.ontrack = ({ track }) => {
        other.sound.srcObject = new MediaStream([track])
        other.sound.muted = this.speaker.isMuted
        play(other.sound)
      }
      await line.setRemoteDescription(sdp!)
      await this.#sendSignal('answer', { to: from, offer, sdp: await described(line) })
    }
    if (event === 'hello' && !to) await this.#sendSignal('hello', { to: from })
    // After a lost connection, the other window sends "hello" again. An offer or its answer may have been lost before.
    if (event === 'hello' ? other.out?.connectionState !== 'connected' : !other.out) void this.#offer(from)
  }

  /** Offers a connection to another window. Don't await this: it may never settle if the connection is closed. */
  async #offer(to: string) {
    const other = this.#others.get(to)
    if (!this.#track || !other) return
    other.out?.close()
    const line = (other.out = new RTCPeerConnection())
    const offer = (other.offer = ++this.#offers)
    line.onconnectionstatechange = () => {
      if (line.connectionState === 'failed') void this.#offer(to)
    }
    line.addTrack(this.#track)
    try {
      const sdp = await described(line)
      if (line === other.out && this.#track) await this.#sendSignal('offer', { to, offer, sdp })
    } catch {} // the next "hello" repeats the offer
  }

  #forget(id: string) {
    const other = this.#others.get(id)
    this.#others.delete(id)
    other?.in?.close()
    other?.out?.close()
    if (other) other.sound.srcObject = null
  }
}

/** Returns an offer or answer with all network addresses of this window, so that no candidates have to follow. */
async function described(line: RTCPeerConnection): Promise<RTCSessionDescriptionInit> {
  await line.setLocalDescription()
  while (line.iceGatheringState !== 'complete' && line.signalingState !== 'closed')
    await new Promise((next) => {
      line.addEventListener('icegatheringstatechange', next, { once: true })
      setTimeout(next, 200)
    })
  return line.localDescription!.toJSON()
}

/** Plays a sound, after the next tap if the browser demands one. */
function play(sound: HTMLAudioElement) {
  sound.play().catch((error: Error) => error.name === 'NotAllowedError' && waitForTap(() => play(sound)))
}
