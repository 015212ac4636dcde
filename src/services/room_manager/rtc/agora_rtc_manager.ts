import { CommonApi } from '#/services/api/common_api'
import { TokenApi } from '#/services/api/token_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { ifOnline } from '#/services/state_manager/phone/has_network'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { shareInFlight } from '#/utils/async_tasks'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'
import { retryOperation, withinTimeout } from './agora_config'
import { agoraDebugPanelAdapter } from './agora_debug_panel_adapter'
import { measureVoice } from './measure_voice'
import { Microphone, microphoneFault } from './microphone'
import { RoomMusic, vomoRoomPlayStatusProvider } from './room_music'
import { type ConnectionState, type VoiceEngine, voiceEngines } from './voice_engine'

interface Run {
  readonly name: string
  readonly abort: AbortController
  end?: Promise<void>
}

/**
 * The voice connection of the user's room. `AgoraChannelLifecycleController` decides when to join and to speak. The
 * last call wins: leaving cancels a running join, and the other way round. Methods that silence the user do so before
 * they return, even if their promise takes longer.
 */
export class AgoraRtcManager extends StateObject<ConnectionState> {
  /** The user's room; empty for none. Only its channel can be joined. */
  roomID = ''
  #token = ''
  #engine: VoiceEngine | undefined
  #isBroadcaster = false
  #isSpeakerMuted = false
  /**
   * True after the user has joined on another device or was banned. Until it is reset, `joinChannel` does nothing:
   * otherwise, the two devices would disconnect each other again and again.
   */
  isThrownOut = false
  #endMeasuring: Unsubscribe | undefined
  readonly #microphone = new Microphone()
  readonly music = new RoomMusic(this.#microphone)
  readonly #runs: { channel?: Run; role?: Run } = {}

  build(): ConnectionState {
    this.onDispose(() => void this.leaveRoom())
    const tellMixing = (state: string) => agoraDebugPanel.change('audio', { 'mixing state': state })
    this.onDispose(vomoRoomPlayStatusProvider().listen(tellMixing))
    this.onDispose(lifecycleStateProvider().listen((state) => state === 'detached' && void this.leaveChannel()))
    return 'disconnected'
  }

  /** Whether the user is in the voice channel. Also true while the engine restores a lost connection. */
  get isInChannel(): boolean {
    return this.state === 'connected' || this.state === 'reconnecting'
  }

  /**
   * Leaves the voice channel of the last room and sets the new one. `joinChannel` must be called to join its channel.
   */
  enterRoom(roomID: string, agoraToken: string | null): void {
    void this.leaveRoom()
    this.roomID = roomID
    this.isThrownOut = false
    this.#token = agoraToken ?? ''
  }

  /** Leaves the voice channel, closes the microphone and ends the music. */
  async leaveRoom(): Promise<void> {
    this.roomID = ''
    this.muteMicrophone(true)
    this.music.end()
    await this.leaveChannel()
  }

  async joinChannel(): Promise<void> {
    if (!this.roomID || this.isInChannel || this.isThrownOut) return
    await this.#run('channel', 'joinRoom', async (signal) => {
      this.#become('audience')
      this.#log('rtc_lifecycle', 'joinRoom start')
      const join = shareInFlight(() => this.#join(signal))
      // After a timeout, the join continues, and the next attempt waits for the same one.
      const attempt = () => withinTimeout(join(''), signal)
      await retryOperation('joinRoom', signal, attempt, () => this.isInChannel || this.isThrownOut)
      if (signal.aborted) return
      if (!this.isInChannel) void this.#engine?.leaveChannel()
      this.#log('rtc_lifecycle', `joinRoom ${this.isInChannel ? 'connected' : 'final failed'}`)
    })
  }

  async leaveChannel(): Promise<void> {
    this.#hangUp()
    this.#runs.role?.abort.abort()
    this.#become('audience')
    if (this.state === 'disconnected' && !this.#runs.channel) return
    await this.#run('channel', 'leaveRoom', async (signal) => {
      const leave = async () => this.#engine && withinTimeout(this.#engine.leaveChannel(), signal)
      await retryOperation('leaveRoom', signal, leave, () => this.state === 'disconnected')
      this.#log('rtc_lifecycle', `leaveRoom complete state=${this.state}`)
    })
  }

  /**
   * Sends the user's voice. Joins the voice channel first if they aren't in it. `position` is their seat, for reports.
   */
  async publish(position: number): Promise<void> {
    await this.#run('role', 'publish', async (signal) => {
      if (this.#isBroadcaster && this.isInChannel) return
      const track = this.#microphone.open()
      try {
        await this.joinChannel()
        if (signal.aborted || !this.isInChannel) return
        this.#become('broadcaster')
        await withinTimeout(this.#engine!.publish(track), signal)
        if (!signal.aborted) agoraDebugPanel.change('connection', { publish: 'published' })
      } catch (error) {
        if (signal.aborted) return
        this.#log('rtc_role_change_failed', `pos=${position}`, error)
        const uid = authenticationUIDProvider().value ?? 0
        const reason = `${error}/n 当前操作失败的麦位：${position}`
        CommonApi.shengwangCallBack('onClientRoleChangeFailed', reason, uid, this.roomID).catch(() => {})
        void this.stopPublish()
        microphoneFault.state = 'refused' // until the next attempt: see `AgoraChannelLifecycleController`
      }
    })
  }

  /** Stops sending the user's voice, closes the microphone and pauses the music. */
  async stopPublish(): Promise<void> {
    this.#hangUp()
    let isOnAir = this.#isBroadcaster
    this.#become('audience')
    await this.#run('role', 'stopPublish', async (signal) => {
      const stop = async () => {
        if (this.#engine) await withinTimeout(this.#engine.unpublish(), signal)
        isOnAir = false
      }
      if (isOnAir) await retryOperation('stopPublish', signal, stop, () => !isOnAir)
    })
  }

  /**
   * Mutes the user immediately and pauses their music, or unmutes them once the screen shows that their microphone is
   * open.
   */
  muteMicrophone(isMuted: boolean): void {
    if (!isMuted) return void this.#microphone.unmute()
    this.#microphone.mute()
    this.music.stopPlayMusic()
  }

  /** Mutes or unmutes the other users of the room, only on this phone. */
  muteSpeaker(isMuted: boolean): void {
    this.#isSpeakerMuted = isMuted
    this.#engine?.muteAllRemoteAudioStreams(isMuted)
  }

  #become(role: 'audience' | 'broadcaster') {
    this.#isBroadcaster = role === 'broadcaster'
    agoraDebugPanel.change('connection', { role, publish: this.#isBroadcaster ? 'publishing' : 'idle' })
  }

  #hangUp() {
    this.#microphone.close()
    this.music.stopPlayMusic()
  }

  async #join(signal: AbortSignal): Promise<void> {
    const known = this.#token
    this.#token = ''
    const [engine, token] = await Promise.all([
      this.#load(),
      known || ifOnline(() => TokenApi.getAgoraToken(this.roomID)),
    ])
    if (signal.aborted) return
    const uid = authenticationUIDProvider().value ?? 0
    const start = Date.now()
    await engine.joinChannel(token, this.roomID, uid)
    const joinedAt = new Date()
    agoraDebugPanel.show('connection', { uid, 'join elapsed': `${+joinedAt - start}ms`, 'joined at': joinedAt })
  }

  async #load(): Promise<VoiceEngine> {
    const engine =
      this.#engine ??
      (await voiceEngines.create({
        connectionStateChanged: (state, reason) => this.#onConnectionStateChanged(state, reason),
        tokenWillExpire: () => void this.#renewToken(),
        thrownOut: () => {
          this.isThrownOut = true
        },
        userChanged: (event, uid) => agoraDebugPanel.recordEvent(event, `uid=${uid}`),
      }))
    this.#engine ??= engine
    this.#engine.muteAllRemoteAudioStreams(this.#isSpeakerMuted)
    return this.#engine
  }

  #onConnectionStateChanged(state: ConnectionState, reason: string) {
    this.#log('rtc_connection_state', `state=${state} reason=${reason}`)
    agoraDebugPanel.show('connection', { room: this.roomID, state, reason })
    this.#endMeasuring?.()
    this.#endMeasuring = state === 'connected' ? measureVoice(this.#engine!, this.#microphone, this.roomID) : undefined
    this.state = state
  }

  async #renewToken(): Promise<void> {
    const { roomID } = this
    try {
      const token = await TokenApi.getAgoraToken(roomID)
      if (roomID === this.roomID) await this.#engine?.renewToken(token)
    } catch (error) {
      this.#log('rtc_lifecycle', 'token privilege will expire', error)
    }
  }

  /**
   * Runs an operation, such as joining. If the same one is running already, waits for that. Cancels a different one
   * that is running in the same slot.
   */
  async #run(slot: 'channel' | 'role', name: string, work: (signal: AbortSignal) => Promise<void>): Promise<void> {
    const former = this.#runs[slot]
    if (former?.name === name && !former.abort.signal.aborted) return former.end
    former?.abort.abort()
    const run: Run = { name, abort: new AbortController() }
    this.#runs[slot] = run
    run.end = work(run.abort.signal)
    try {
      await run.end
    } finally {
      run.abort.abort() // results that arrive later are ignored
      if (this.#runs[slot] === run) delete this.#runs[slot]
    }
  }

  #log(event: string, message: string, error?: unknown) {
    agoraDebugPanelAdapter.network(event, `${message} roomID=${this.roomID}`, error)
  }
}
export const agoraRtcManagerProvider = AgoraRtcManager.provider('agoraRtcManagerProvider')
