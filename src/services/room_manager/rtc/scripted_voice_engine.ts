import { vi } from 'vitest'
import { wait } from '#/utils/wait'
import type { VoiceStatistics } from '#/voice_debug_panel/agora_debug_panel_controller'
import { type VoiceEngine, type VoiceEvents, voiceEngines } from './voice_engine'

/** An engine for tests. It fails or delays as scripted, and records where the user is heard. */
export class ScriptedVoiceEngine implements VoiceEngine {
  /**
   * The outcomes of the next joins. A number means that the join succeeds after so many milliseconds. Later joins
   * succeed at once.
   */
  joins: ('fail' | 'hang' | number)[] = []
  tokens: string[] = []
  channel: string | undefined
  track: MediaStreamTrack | undefined
  isSpeakerMuted = false
  /** How many of the next attempts to record the user's voice fail. */
  refusals = 0
  hasMicrophone = true
  /** Settles when the user allows or refuses to be recorded. Until then, the browser is asking them. */
  permission: Promise<void> | undefined
  #isSilenced = false
  #devices!: EventTarget
  readonly #recordings = new Set<{ muted: boolean; stop(): void; onended?(): void; onmute?(): void }>()
  loudness = new Map<number, number>()
  #events!: VoiceEvents

  /** Replaces the real engine and the microphone. */
  static install(): ScriptedVoiceEngine {
    const engine = new ScriptedVoiceEngine()
    vi.spyOn(voiceEngines, 'create').mockImplementation(async (events) => {
      engine.#events = events
      return engine
    })
    vi.stubGlobal('AudioContext', SilentContext)
    const getUserMedia = async () => {
      await engine.permission
      if (!engine.hasMicrophone || (engine.refusals > 0 && engine.refusals--)) throw new Error('Permission denied')
      const track = { muted: engine.#isSilenced, stop: () => engine.#recordings.delete(track) }
      engine.#recordings.add(track)
      return { getTracks: () => [track] }
    }
    const enumerateDevices = async () => (engine.hasMicrophone ? [{ kind: 'audioinput' }] : [])
    engine.#devices = Object.assign(new EventTarget(), { getUserMedia, enumerateDevices })
    vi.stubGlobal('navigator', { mediaDevices: engine.#devices })
    return engine
  }

  get isRecording(): boolean {
    return this.#recordings.size > 0
  }
  /** The channel in which the user is heard now. */
  get isHeardIn(): string | undefined {
    return this.track?.enabled ? this.channel : undefined
  }

  lose(): void {
    this.channel = this.track = undefined
    this.#events.connectionStateChanged('disconnected', 'lost')
  }
  /** Ends the recording, as if one of several microphones was unplugged. */
  unplugMicrophone(): void {
    const [track] = this.#recordings
    this.#recordings.clear()
    track?.onended?.()
  }
  /**
   * Plugs the only microphone in or out. As in Chromium, a recording that has begun goes on, and only the list of devices
   * changes.
   */
  plugMicrophone(isPluggedIn: boolean): void {
    this.hasMicrophone = isPluggedIn
    this.#devices.dispatchEvent(new Event('devicechange'))
  }
  /** Simulates a phone that makes recordings silent, also new ones. */
  silenceMicrophone(isSilent: boolean): void {
    this.#isSilenced = isSilent
    for (const track of this.#recordings) {
      track.muted = isSilent
      track.onmute?.()
    }
  }
  throwOut(): void {
    this.#events.thrownOut()
    this.lose()
  }
  expireToken(): void {
    this.#events.tokenWillExpire()
  }

  async joinChannel(token: string, channelId: string): Promise<void> {
    this.tokens.push(token)
    this.#events.connectionStateChanged('connecting', '')
    const outcome = this.joins.shift()
    if (outcome === 'fail') throw new Error('refused')
    if (outcome === 'hang') return new Promise(() => {})
    if (outcome) await wait(outcome)
    this.channel = channelId
    this.#events.connectionStateChanged('connected', '')
  }
  async leaveChannel(): Promise<void> {
    this.lose()
  }
  async publish(track: MediaStreamTrack): Promise<void> {
    this.track = track
  }
  async unpublish(): Promise<void> {
    this.track = undefined
  }
  muteAllRemoteAudioStreams(isMuted: boolean): void {
    this.isSpeakerMuted = isMuted
  }
  async renewToken(token: string): Promise<void> {
    this.tokens.push(token)
  }
  volumes(): Map<number, number> {
    return new Map(this.loudness)
  }
  async statistics(): Promise<VoiceStatistics> {
    return { networkQuality: {}, rtcStats: { received: 0, sent: 0 }, localAudioStats: {}, remoteAudioStats: {} }
  }
}

class SilentContext {
  state = 'running'
  createAnalyser = () => ({ fftSize: 8, connect() {}, getFloatTimeDomainData: (wave: Float32Array) => wave.fill(0.5) })
  createGain = () => ({ gain: {}, connect() {} })
  createMediaStreamDestination = () => {
    const track = { enabled: true }
    return { stream: { getAudioTracks: () => [track] } }
  }
  createMediaStreamSource = () => ({ connect() {} })
  async resume() {}
  async close() {}
}
