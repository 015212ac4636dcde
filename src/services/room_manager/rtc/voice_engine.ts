import { envProvider } from '#/config/env'
import type { VoiceStatistics } from '#/voice_debug_panel/agora_debug_panel_controller'

export type ConnectionState = 'disconnected' | 'connecting' | 'connected' | 'reconnecting'

/** Sends and plays voice in one channel at a time. */
export interface VoiceEngine {
  /** Leaves the current channel and joins another one as audience. Rejects if it can't connect. */
  joinChannel(token: string, channelId: string, uid: number): Promise<void>
  /** Leaves immediately, also during a join. Resolves once the server has been told. */
  leaveChannel(): Promise<void>
  /** Makes the user a broadcaster, who sends this track to the channel. */
  publish(track: MediaStreamTrack): Promise<void>
  /** Stops sending, and makes the user part of the audience again. */
  unpublish(): Promise<void>
  muteAllRemoteAudioStreams(isMuted: boolean): void
  renewToken(token: string): Promise<void>
  /** The amplitude of the other speakers, from 0 to 1, by uid. */
  volumes(): Map<number, number>
  statistics(): Promise<VoiceStatistics>
}

export interface VoiceEvents {
  connectionStateChanged(state: ConnectionState, reason: string): void
  tokenWillExpire(): void
  /** Called when the user has joined on another device or was banned. The connection ends then. */
  thrownOut(): void
  /** Called when another user has joined or left, or has started or stopped sending their voice. */
  userChanged(event: 'user_joined' | 'user_offline' | 'user_published' | 'user_unpublished', uid: number): void
}

const isOfficial = () => envProvider().state.agoraAppId !== ''
export const voiceEngines = {
  /** Preloads the code of the engine, which is large. */
  load: (): Promise<unknown> => (isOfficial() ? import('./agora_voice_engine') : import('./mesh_voice_engine')),
  /**
   * Creates the engine with the official SDK. If the configuration has no `agoraAppId`, creates one that sends voice
   * directly between browsers.
   */
  async create(events: VoiceEvents): Promise<VoiceEngine> {
    if (isOfficial())
      return new (await import('./agora_voice_engine')).AgoraVoiceEngine(envProvider().state.agoraAppId, events)
    return new (await import('./mesh_voice_engine')).MeshVoiceEngine(events)
  },
}
