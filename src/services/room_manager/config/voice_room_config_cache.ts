import { readConfig } from '#/services/api/config_api'
import { AsyncStateObject } from '#/state/state_object'

const DEFAULT_LENGTH = 100

function lengthIn({ roomScreenMsgMaxLength: given }: { roomScreenMsgMaxLength?: unknown }): number {
  const length = typeof given === 'number' ? Math.trunc(given) : /^\d+$/.test(`${given}`) ? Number(given) : 0
  return length > 0 ? length : DEFAULT_LENGTH
}

/** The number of messages that the chat of a room keeps, from the server's configuration. */
export class VoiceRoomConfigCache extends AsyncStateObject<number | undefined> {
  build(): Promise<number | undefined> {
    return readConfig('voice_room_config', (config) => (config ? lengthIn(config) : this.value), this.value)
  }

  /** Returns 100 until the configuration has been loaded. After a failure, each read starts another attempt. */
  get roomScreenMsgMaxLength(): number {
    if (!this.value && !this.state.isLoading) this.invalidate()
    return this.value ?? DEFAULT_LENGTH
  }
}
export const voiceRoomConfigCacheProvider = VoiceRoomConfigCache.provider('voiceRoomConfigCacheProvider', {
  keepAlive: true,
})
