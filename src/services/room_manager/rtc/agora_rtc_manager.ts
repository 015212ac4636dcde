import type { End } from '../../../state/notifier'
import { StateObject } from '../../../state/state_object'
import { agoraDebugPanel } from '../../../voice_debug_panel/agora_debug_panel_controller'
import { CommonApi } from '../../api/common_api'
import { TokenApi } from '../../api/token_api'
import { authenticationUIDProvider } from '../../state_manager/authentication_state'
import { trafficStatsStore } from '../../traffic_stats/traffic_stats_store'
import { roomCapturedAudioProvider } from '../room_captured_audio'
import { inTime, persist } from './agora_config'
import { agoraDebugPanelAdapter } from './agora_debug_panel_adapter'
import { Microphone } from './microphone'
import { RoomMusic, vomoRoomPlayStatusProvider } from './room_music'
import { type ConnectionState, type VoiceEngine, voiceEngines } from './voice_engine'

interface Run {
  readonly name: string
  readonly abort: AbortController
  end?: Promise<void>
}

/**
 * The voice of the room that the user is in. `AgoraChannelLifecycleController` tells it when to join and to speak.
 * The last call decides: leaving ends a join that runs, and the other way round. Whatever silences the user has done
 * so when it returns, even if the rest takes time.
 */
export class AgoraRtcManager extends StateObject<ConnectionState> {
  /** The room that the user is in; empty for none. No other channel can be joined. */
  roomID = ''
  currentRole: 'audience' | 'broadcaster' = 'audience'
  #token = ''
  #stay: End | undefined
  #engine: VoiceEngine | undefined
  #isSpeakerMuted = false
  readonly #meters: End[] = []
  readonly #microphone = new Microphone()
  readonly music = new RoomMusic(this.#microphone)
  readonly #runs: { channel?: Run; role?: Run } = {}

  build(): ConnectionState {
    this.onDispose(() => void this.leaveRoom())
    return 'disconnected'
  }

  /** Also while the engine repairs a broken connection. */
  get isInChannel(): boolean {
    return this.state === 'connected' || this.state === 'reconnecting'
  }

  /** The user has entered a room. From now on its channel can be joined. */
  enterRoom(roomID: string, agoraToken: string | null): void {
    void this.leaveRoom()
    this.roomID = roomID
    this.#token = agoraToken ?? ''
    this.#stay = this.listen()
    this.announce()
  }

  /** The user has left the room, whatever still runs for it. */
  async leaveRoom(): Promise<void> {
    this.roomID = ''
    this.muteMicrophone(true)
    const left = this.leaveChannel()
    this.#stay?.()
    this.#stay = undefined
    await left
  }

  async joinChannel(): Promise<void> {
    if (!this.roomID || this.isInChannel) return
    await this.#run('channel', 'joinRoom', async (signal) => {
      const { roomID } = this
      const uid = authenticationUIDProvider().value ?? 0
      this.currentRole = 'audience'
      agoraDebugPanelAdapter.network('rtc_lifecycle', `joinRoom start roomID=${roomID} uid=${uid}`)
      const join = async () => {
        const engine = await this.#load()
        const token = this.#token || (await TokenApi.getAgoraToken(roomID))
        this.#token = ''
        if (signal.aborted) return
        try {
          await inTime(engine.joinChannel(token, roomID, uid), signal)
        } catch (error) {
          if (!signal.aborted) void engine.leaveChannel()
          throw error
        }
      }
      await persist('joinRoom', signal, join, () => this.isInChannel)
      if (signal.aborted) return
      agoraDebugPanelAdapter.network(
        'rtc_lifecycle',
        `joinRoom ${this.isInChannel ? 'connected' : 'final failed'} roomID=${roomID} uid=${uid}`,
      )
    })
  }

  async leaveChannel(): Promise<void> {
    this.#hangUp()
    this.#runs.role?.abort.abort()
    this.currentRole = 'audience'
    if (this.state === 'disconnected' && !this.#runs.channel) return
    await this.#run('channel', 'leaveRoom', async (signal) => {
      const leave = async () => this.#engine && inTime(this.#engine.leaveChannel(), signal)
      await persist('leaveRoom', signal, leave, () => this.state === 'disconnected')
      agoraDebugPanelAdapter.network('rtc_lifecycle', `leaveRoom complete roomID=${this.roomID} state=${this.state}`)
    })
  }

  /** Lets the room hear the user, who sits at this position. */
  async publish(position: number): Promise<void> {
    await this.#run('role', 'publish', async (signal) => {
      if (this.currentRole === 'broadcaster' && this.isInChannel) return
      const { track, isReady } = this.#microphone.open()
      const send = async () => {
        await this.joinChannel()
        if (signal.aborted) return
        if (!this.#engine) throw new Error('not connected')
        this.currentRole = 'broadcaster'
        await inTime(this.#engine.publish(track), signal)
      }
      try {
        await Promise.all([isReady, send()])
      } catch (error) {
        if (signal.aborted) return
        agoraDebugPanelAdapter.network(
          'rtc_role_change_failed',
          `reason=${error}, roomId=${this.roomID}, pos=${position}`,
        )
        const uid = authenticationUIDProvider().value ?? 0
        const reason = `${error}/n 当前操作失败的麦位：${position}`
        CommonApi.shengwangCallBack('onClientRoleChangeFailed', reason, uid, this.roomID).catch(() => {})
        void this.stopPublish()
        throw error
      }
    })
  }

  /** The user has stood up. */
  async stopPublish(): Promise<void> {
    this.#hangUp()
    await this.#run('role', 'stopPublish', async (signal) => {
      const stop = async () => {
        if (this.#engine) await inTime(this.#engine.unpublish(), signal)
        if (!signal.aborted) this.currentRole = 'audience'
      }
      if (this.currentRole === 'broadcaster')
        await persist('stopPublish', signal, stop, () => this.currentRole === 'audience')
    })
  }

  muteMicrophone(isMuted: boolean): void {
    this.#microphone.mute(isMuted)
    if (isMuted) this.music.stopPlayMusic()
  }

  /** Silences the room for this user. */
  muteSpeaker(isMuted: boolean): void {
    this.#isSpeakerMuted = isMuted
    this.#engine?.muteAllRemoteAudioStreams(isMuted)
  }

  #hangUp() {
    this.#microphone.close()
    this.music.stopPlayMusic()
  }

  async #load(): Promise<VoiceEngine> {
    const engine =
      this.#engine ??
      (await voiceEngines.create({
        connectionStateChanged: (state, reason) => {
          agoraDebugPanelAdapter.network(
            'rtc_connection_state',
            `state=${state} reason=${reason} roomID=${this.roomID}`,
          )
          agoraDebugPanel.show('connection', { room: this.roomID, state, reason })
          this.state = state
          for (const end of this.#meters.splice(0)) end()
          if (state !== 'connected') return
          this.#meters.push(
            this.every(800, () => this.#measure()),
            this.every(2000, () => void this.#takeStatistics()),
          )
        },
        tokenWillExpire: () => void this.#renewToken(),
      }))
    this.#engine ??= engine
    this.#engine.muteAllRemoteAudioStreams(this.#isSpeakerMuted)
    return this.#engine
  }

  /** Waits for the same operation if it runs already, and ends another one. */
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
      if (this.#runs[slot] === run) delete this.#runs[slot]
    }
  }

  async #renewToken(): Promise<void> {
    try {
      await this.#engine?.renewToken(await TokenApi.getAgoraToken(this.roomID))
    } catch (error) {
      agoraDebugPanelAdapter.network('rtc_lifecycle', `token privilege will expire roomID=${this.roomID}`, error)
    }
  }

  #measure() {
    const volumes = new Map([...this.#engine!.volumes()].map(([uid, volume]) => [`${uid}`, volume]))
    // Above the noise of a quiet room the user speaks, which counts as 10 however loud.
    volumes.set(`${authenticationUIDProvider().value}`, this.#microphone.level > 0.01 ? 10 : 0)
    const shown = roomCapturedAudioProvider.existing()
    if (shown) shown.state = volumes
    agoraDebugPanel.update({ audioVolumes: Object.fromEntries(volumes) })
  }

  async #takeStatistics() {
    const statistics = await this.#engine!.statistics()
    trafficStatsStore.recordRtcStats(this.roomID, statistics.rtcStats.received, statistics.rtcStats.sent)
    agoraDebugPanel.update(statistics)
    agoraDebugPanel.show('connection', { role: this.currentRole })
    agoraDebugPanel.show('audio', { 'mixing state': vomoRoomPlayStatusProvider().state })
  }
}
export const agoraRtcManagerProvider = AgoraRtcManager.provider('agoraRtcManagerProvider')
