import { AsyncStateObject } from '../../../state/state_object'
import { Logger } from '../../../utils/logger/logger'
import { ConfigApi } from '../../api/config_api'

const DEFAULT_LENGTH = 100

function lengthIn(config: string): number {
  const given = JSON.parse(config)?.roomScreenMsgMaxLength
  const length = typeof given === 'number' ? Math.trunc(given) : /^\d+$/.test(given) ? Number(given) : 0
  return length > 0 ? length : DEFAULT_LENGTH
}

/** How many messages the chat of a room keeps, as the server has configured it. */
export class VoiceRoomConfigCache extends AsyncStateObject<number | undefined> {
  async build(): Promise<number | undefined> {
    try {
      const config = await ConfigApi.getConfigId('voice_room_config')
      return config ? lengthIn(config) : this.value
    } catch (error) {
      Logger.network('api_request_failed', 'load voice room config failed', error)
      return this.value
    }
  }

  /** Never waits. While nothing has been loaded, each reader has it tried again. */
  get roomScreenMsgMaxLength(): number {
    if (!this.value && !this.state.isLoading) this.invalidate()
    return this.value ?? DEFAULT_LENGTH
  }
}
export const voiceRoomConfigCacheProvider = VoiceRoomConfigCache.provider('voiceRoomConfigCacheProvider', {
  keepAlive: true,
})
