import AgoraRTC, {
  type IAgoraRTCClient,
  type IAgoraRTCRemoteUser,
  type ConnectionState as SdkState,
} from 'agora-rtc-sdk-ng/min'
import { makeTaskQueue } from '#/utils/async_tasks'
import { wait } from '#/utils/wait'
import type { VoiceStatistics } from '#/voice_debug_panel/agora_debug_panel_controller'
import { agoraDebugPanelAdapter } from './agora_debug_panel_adapter'
import { waitForTap } from './blocked_sound'
import type { ConnectionState, VoiceEngine, VoiceEvents } from './voice_engine'

const states: Record<SdkState, ConnectionState> = {
  DISCONNECTED: 'disconnected',
  DISCONNECTING: 'disconnected',
  CONNECTING: 'connecting',
  CONNECTED: 'connected',
  RECONNECTING: 'reconnecting',
}

/**
 * Reasons for a disconnect after which the user must not rejoin. `UID_BANNED` also means that they have joined on
 * another device.
 */
const thrownOut = ['UID_BANNED', 'IP_BANNED', 'CHANNEL_BANNED']

/**
 * Sends and plays voice with the official SDK. Each channel has its own client: if one hangs, the next isn't delayed.
 */
export class AgoraVoiceEngine implements VoiceEngine {
  #client: IAgoraRTCClient | undefined
  #changeRole = makeTaskQueue()
  #isSpeakerMuted = false
  /** Channels that are being left. The SDK can't join one again before that is done. */
  readonly #leaving = new Map<string, Promise<unknown>>()

  constructor(
    private readonly appId: string,
    private readonly events: VoiceEvents,
  ) {
    AgoraRTC.setLogLevel(3)
    AgoraRTC.onAutoplayFailed = () => waitForTap() // the SDK itself plays the sound then
  }

  async joinChannel(token: string, channelId: string, uid: number): Promise<void> {
    void this.leaveChannel()
    this.#changeRole = makeTaskQueue()
    const client = (this.#client = AgoraRTC.createClient({ mode: 'live', codec: 'vp8', role: 'audience' }))
    client.on('connection-state-change', (state, _, reason) => {
      if (client !== this.#client) return
      if (thrownOut.includes(`${reason}`)) this.events.thrownOut()
      this.events.connectionStateChanged(states[state], reason ?? '')
    })
    client.on('token-privilege-will-expire', () => this.events.tokenWillExpire())
    const tell = (event: Parameters<VoiceEvents['userChanged']>[0]) => (user: IAgoraRTCRemoteUser) => {
      if (client === this.#client) this.events.userChanged(event, Number(user.uid))
    }
    client.on('user-joined', tell('user_joined'))
    client.on('user-left', tell('user_offline'))
    client.on('user-unpublished', tell('user_unpublished'))
    client.on('user-published', (user) => {
      tell('user_published')(user)
      void this.#subscribe(client, user)
    })
    await this.#leaving.get(channelId)
    if (client !== this.#client) throw new Error('left during the join')
    await client.join(this.appId, channelId, token || null, uid)
  }

  async leaveChannel(): Promise<void> {
    const client = this.#client
    if (!client) return
    this.#client = undefined
    for (const { audioTrack } of client.remoteUsers) audioTrack?.stop()
    this.events.connectionStateChanged('disconnected', 'LEAVE')
    // If the client leaves while its role changes, the SDK throws an error that can't be caught.
    const changed = this.#changeRole(async () => {})
    const left = Promise.race([changed, wait(2000)]).then(() => client.leave())
    this.#leaving.set(
      client.channelName ?? '',
      left.catch(() => {}),
    )
    await left
  }

  publish(mediaStreamTrack: MediaStreamTrack): Promise<void> {
    return this.#inOrder(async (client) => {
      if (!client) throw new Error('not in a channel')
      await client.setClientRole('host')
      if (client !== this.#client) throw new Error('left the channel in the meantime')
      await client.publish(AgoraRTC.createCustomAudioTrack({ mediaStreamTrack, encoderConfig: 'speech_standard' }))
    })
  }

  unpublish(): Promise<void> {
    return this.#inOrder(async (client) => {
      await client?.unpublish()
      await client?.setClientRole('audience')
    })
  }

  muteAllRemoteAudioStreams(isMuted: boolean): void {
    this.#isSpeakerMuted = isMuted
    for (const user of this.#client?.remoteUsers ?? []) this.#play(user)
  }

  async renewToken(token: string): Promise<void> {
    await this.#client?.renewToken(token)
  }

  volumes(): Map<number, number> {
    return new Map(
      this.#client?.remoteUsers.map(({ uid, audioTrack }) => [
        Number(uid),
        amplitude(audioTrack?.getVolumeLevel() ?? 0),
      ]),
    )
  }

  async statistics(): Promise<VoiceStatistics> {
    const stats = this.#client?.getRTCStats()
    return {
      networkQuality: { ...this.#client?.getRemoteNetworkQuality() },
      rtcStats: { received: stats?.RecvBytes ?? 0, sent: stats?.SendBytes ?? 0, ...stats },
      localAudioStats: { ...this.#client?.getLocalAudioStats() },
      remoteAudioStats: { ...this.#client?.getRemoteAudioStats() } as VoiceStatistics['remoteAudioStats'],
    }
  }

  /** Runs changes of the role one after the other, since the client can't handle two at a time. */
  #inOrder(change: (client: IAgoraRTCClient | undefined) => Promise<void>): Promise<void> {
    const client = this.#client
    return this.#changeRole(() => change(client))
  }

  async #subscribe(client: IAgoraRTCClient, user: IAgoraRTCRemoteUser) {
    try {
      await client.subscribe(user, 'audio')
      if (client === this.#client) this.#play(user)
    } catch (error) {
      agoraDebugPanelAdapter.network('rtc_engine_error', `subscribe error: uid=${user.uid}`, error)
    }
  }

  #play({ audioTrack }: IAgoraRTCRemoteUser) {
    if (this.#isSpeakerMuted) audioTrack?.stop()
    else audioTrack?.play()
  }
}

/** Converts a volume level of the SDK to an amplitude. Level 0 is -100 decibels, level 1 is 0 decibels. */
const amplitude = (level: number) => 10 ** (5 * (level - 1))
