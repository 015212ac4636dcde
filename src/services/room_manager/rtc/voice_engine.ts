import { envProvider } from '#/config/env'
import type { VoiceStatistics } from '#/voice_debug_panel/agora_debug_panel_controller'

export type ConnectionState = 'disconnected' | 'connecting' | 'connected' | 'reconnecting'

/** Carries the sound of one channel at a time. */
export interface VoiceEngine {
  /** Joins as audience, out of any other channel. Fails when it doesn't connect. */
  joinChannel(token: string, channelId: string, uid: number): Promise<void>
  /** Out of the channel when it returns, also during a join. What it gives ends when the others know. */
  leaveChannel(): Promise<void>
  /** Sends a track to everybody in the channel: the user is a broadcaster now. */
  publish(track: MediaStreamTrack): Promise<void>
  /** The user is audience again. */
  unpublish(): Promise<void>
  muteAllRemoteAudioStreams(isMuted: boolean): void
  renewToken(token: string): Promise<void>
  /** How loud the others are, as the highest wave of the sound: from 0 to 1. */
  volumes(): Map<number, number>
  statistics(): Promise<VoiceStatistics>
}

export interface VoiceEvents {
  connectionStateChanged(state: ConnectionState, reason: string): void
  tokenWillExpire(): void
  /** Another device of the user has taken his place, or an administrator has removed him. Both end the connection. */
  thrownOut(): void
  /** Others come and go, and begin or cease to send sound. */
  userChanged(event: 'user_joined' | 'user_offline' | 'user_published' | 'user_unpublished', uid: number): void
}

const isOfficial = () => envProvider().state.agoraAppId !== ''
export const voiceEngines = {
  /** Fetches the code, which is large. */
  load: (): Promise<unknown> => (isOfficial() ? import('./agora_voice_engine') : import('./mesh_voice_engine')),
  /** Agora's engine, or without a key for it the one that needs no server but the local peer. */
  async create(events: VoiceEvents): Promise<VoiceEngine> {
    if (isOfficial())
      return new (await import('./agora_voice_engine')).AgoraVoiceEngine(envProvider().state.agoraAppId, events)
    return new (await import('./mesh_voice_engine')).MeshVoiceEngine(events)
  },
}
