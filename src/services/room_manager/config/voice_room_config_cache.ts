import { readConfig } from '#/services/api/config_api'
import { AsyncStateObject } from '#/state/state_object'

const DEFAULT_LENGTH = 100

function lengthIn({ roomScreenMsgMaxLength: given }: { roomScreenMsgMaxLength?: unknown }): number {
  const length = typeof given === 'number' ? Math.trunc(given) : /^\d+$/.test(`${given}`) ? Number(given) : 0
  return length > 0 ? length : DEFAULT_LENGTH
}

/** The maximum number of messages in the chat of a room, from the server's configuration. */
export class VoiceRoomConfigCache extends AsyncStateObject<number | undefined> {
  build(): Promise<number | undefined> {
    return readConfig('voice_room_config', (config) => (config ? lengthIn(config) : this.value), this.value)
  }

  /**
   * Maximum number of messages in the chat of a room: 100 until the server's number is known. While it isn't, each read
   * sends another request, unless one is in flight.
   */
  get roomScreenMsgMaxLength(): number {
    if (!this.value && !this.state.isLoading) this.invalidate()
    return this.value ?? DEFAULT_LENGTH
  }
}
export const voiceRoomConfigCacheProvider = VoiceRoomConfigCache.provider('voiceRoomConfigCacheProvider', {
  keepAlive: true,
})
