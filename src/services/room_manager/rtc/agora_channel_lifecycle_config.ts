import { type Kind, key, record } from '#/model/record'
import { readConfig } from '#/services/api/config_api'
import { AsyncStateObject } from '#/state/state_object'

/** A switch in the configuration. It is on unless its value is the string "0". */
const flag: Kind<boolean> = { read: (json) => json !== '0' }

export class AgoraChannelLifecycleRemoteConfig extends record('AgoraChannelLifecycleRemoteConfig', {
  enabled: flag,
  enableNoOnMicAutoLeave: key('enable_no_on_mic_auto_leave', flag),
  enableAllMutedCountdown: key('enable_all_muted_countdown', flag),
}) {}
const defaults = AgoraChannelLifecycleRemoteConfig.fromJson({})

/**
 * The server's switches for leaving the voice channel while nobody on a seat can be heard. While new ones load, the old
 * ones apply.
 */
export class AgoraChannelLifecycleConfigCache extends AsyncStateObject<AgoraChannelLifecycleRemoteConfig> {
  build(): Promise<AgoraChannelLifecycleRemoteConfig> {
    const read = (config: unknown) => AgoraChannelLifecycleRemoteConfig.fromJson(config ?? {})
    return readConfig('agora_channel_lifecycle_config', read, this.current)
  }

  get current(): AgoraChannelLifecycleRemoteConfig {
    return this.value ?? defaults
  }
}
export const agoraChannelLifecycleConfigCacheProvider = AgoraChannelLifecycleConfigCache.provider(
  'agoraChannelLifecycleConfigCacheProvider',
  { keepAlive: true },
)
