import { Centrifuge, type Subscription, SubscriptionState } from 'centrifuge/build/protobuf'

export interface VoiceEvents {
  onConnectionStateChanged?(state: 'connecting' | 'connected' | 'disconnected'): void
  onUserJoined?(uid: number): void
  onUserOffline?(uid: number): void
  /** Loudness from 0 to 255, every 800 ms. The own uid is 0. */
  onAudioVolumeIndication?(speakers: { uid: number; volume: number }[]): void
}
interface Signal {
  from: string
  uid: number
  to?: string
  sdp?: RTCSessionDescriptionInit
  volume?: number
}
interface Other {
  uid: number
  volume: number
  sound: HTMLAudioElement
  in?: RTCPeerConnection
  out?: RTCPeerConnection
}
const states = { subscribing: 'connecting', subscribed: 'connected', unsubscribed: 'disconnected' } as const

/** Voice among browser windows: whoever speaks sends the sound to each of the others. */
export class PeerVoiceEngine {
  readonly #me = crypto.randomUUID()
  readonly #others = new Map<string, Other>()
  #uid = 0
  #link?: Centrifuge
  #channel?: Subscription
  #microphone: ReturnType<typeof metered> | undefined
  #muted = { microphone: false, speaker: false }
  #timer = 0

  constructor(
    private readonly url: string,
    private readonly events: VoiceEvents,
  ) {}

  async joinChannel(token: string, channelId: string, uid: number): Promise<void> {
    const [pass = '', key = ''] = token.split(' ')
    this.#uid = uid
    this.#link = new Centrifuge(this.url, { getToken: async () => pass })
    this.#channel = this.#link.newSubscription(`voice:${channelId}`, { getToken: async () => key })
    this.#channel.on('state', ({ newState }) => this.events.onConnectionStateChanged?.(states[newState]))
    this.#channel.on('subscribed', () => this.#say('hello'))
    this.#channel.on('publication', ({ data }) => {
      const { event, payload } = JSON.parse(new TextDecoder().decode(data))
      if (payload.from !== this.#me && (payload.to ?? this.#me) === this.#me) void this.#hear(event, payload)
    })
    this.#channel.subscribe()
    this.#link.connect()
    this.#timer = window.setInterval(() => this.#measure(), 800)
    await this.#channel.ready()
  }

  async leaveChannel(): Promise<void> {
    await this.setClientRole('audience')
    await this.#say('bye')
    for (const id of [...this.#others.keys()]) this.#lose(id)
    clearInterval(this.#timer)
    this.#channel?.unsubscribe()
    this.#link?.disconnect()
  }

  async setClientRole(role: 'audience' | 'broadcaster'): Promise<void> {
    if (role === 'broadcaster' && !this.#microphone) {
      this.#microphone = metered(await navigator.mediaDevices.getUserMedia({ audio: true }))
      this.muteLocalAudioStream(this.#muted.microphone)
      for (const [id, other] of this.#others) await this.#offer(id, other)
    }
    if (role === 'audience' && this.#microphone) {
      this.#microphone.stop()
      this.#microphone = undefined
      for (const { out } of this.#others.values()) out?.close()
      await this.#say('silence')
    }
  }

  muteLocalAudioStream(mute: boolean): void {
    this.#muted.microphone = mute
    for (const track of this.#microphone?.stream.getTracks() ?? []) track.enabled = !mute
  }

  muteAllRemoteAudioStreams(mute: boolean): void {
    this.#muted.speaker = mute
    for (const { sound } of this.#others.values()) sound.muted = mute
  }

  async #say(event: string, more: Partial<Signal> = {}) {
    if (this.#channel?.state !== SubscriptionState.Subscribed) return
    const payload = { from: this.#me, uid: this.#uid, ...more }
    await this.#channel.publish(new TextEncoder().encode(JSON.stringify({ event, payload })))
  }

  async #hear(event: string, { from, uid, sdp, volume = 0 }: Signal) {
    let other = this.#others.get(from)
    if (!other) {
      other = { uid, volume: 0, sound: new Audio() }
      this.#others.set(from, other)
      this.events.onUserJoined?.(uid)
      if (event === 'hello') await this.#say('hello', { to: from })
      if (this.#microphone) await this.#offer(from, other)
    }
    if (event === 'offer') {
      other.in?.close()
      other.in = this.#connect(from)
      other.in.ontrack = ({ streams }) => {
        other.sound.srcObject = streams[0] ?? null
        other.sound.muted = this.#muted.speaker
        void other.sound.play()
      }
      await other.in.setRemoteDescription(sdp!)
      await this.#say('answer', { to: from, sdp: await described(other.in) })
    }
    if (event === 'answer') await other.out?.setRemoteDescription(sdp!)
    if (event === 'speaking') other.volume = volume
    if (event === 'silence') {
      other.in?.close()
      delete other.in
    }
    if (event === 'bye') this.#lose(from)
  }

  async #offer(to: string, other: Other) {
    other.out?.close()
    other.out = this.#connect(to)
    for (const track of this.#microphone!.stream.getTracks()) other.out.addTrack(track, this.#microphone!.stream)
    await this.#say('offer', { to, sdp: await described(other.out) })
  }

  #connect(id: string): RTCPeerConnection {
    const connection = new RTCPeerConnection()
    connection.onconnectionstatechange = () => {
      if (connection.connectionState === 'failed') this.#lose(id)
    }
    return connection
  }

  #lose(id: string) {
    const other = this.#others.get(id)
    if (!other) return
    this.#others.delete(id)
    other.in?.close()
    other.out?.close()
    other.sound.srcObject = null
    this.events.onUserOffline?.(other.uid)
  }

  #measure() {
    const speakers = [...this.#others.values()].map(({ uid, volume, in: heard }) => {
      const source = heard?.getReceivers()[0]?.getSynchronizationSources()[0]
      return { uid, volume: source ? Math.round((source.audioLevel ?? 0) * 255) : volume }
    })
    const own = this.#muted.microphone ? 0 : (this.#microphone?.level() ?? 0)
    this.events.onAudioVolumeIndication?.([{ uid: 0, volume: own }, ...speakers])
  }
}

/** An offer or answer that holds every address of this window, so that none has to follow. */
async function described(connection: RTCPeerConnection): Promise<RTCSessionDescriptionInit> {
  await connection.setLocalDescription()
  while (connection.iceGatheringState !== 'complete')
    await new Promise((next) => connection.addEventListener('icegatheringstatechange', next, { once: true }))
  return connection.localDescription!.toJSON()
}

function metered(stream: MediaStream) {
  const context = new AudioContext()
  const meter = context.createAnalyser()
  context.createMediaStreamSource(stream).connect(meter)
  const wave = new Float32Array(meter.fftSize)
  return {
    stream,
    level() {
      meter.getFloatTimeDomainData(wave)
      return Math.min(255, Math.round(255 * Math.max(...wave)))
    },
    stop() {
      for (const track of stream.getTracks()) track.stop()
      void context.close()
    },
  }
}
