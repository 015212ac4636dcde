import type { ClientInitRes } from '#/model/common/client_init'
import { client } from '#/services/api/common/client'
import { readConfig } from '#/services/api/config_api'
import { countTraffic } from '#/services/traffic_stats/count_traffic'
import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { translation } from '#/utils/translate'
import { authenticationUIDProvider } from './authentication_state'
import { LanguageSetting } from './language_setting'
import { appDeviceProvider } from './phone/runtime_info'

/** The response to the latest start-up request, with settings for this user; null before the first response. */
export class DeviceData extends StateObject<ClientInitRes | null> {
  enableHistoryGiftAnimationAfterScreenOff = false

  build(): ClientInitRes | null {
    return null
  }

  /**
   * Sends the start-up request, and switches to the language that the server has stored for the user. A user must be
   * signed in.
   */
  async getClientInitData(): Promise<void> {
    const device = await appDeviceProvider().future
    const appLanguage = translation.state.language
    this.state = await client.clientInit(device.copyWith({ appLanguage, countryCode: null }))
    void this.#loadSwitches()
    const language = this.state?.userAppLanguage
    if (language) void LanguageSetting.follow(language, appLanguage)
  }

  /**
   * Returns whether the server hides some features from the signed-in user, like customer service and banners about
   * gifts.
   */
  isContainWithMyUID(): boolean {
    return this.state?.uids?.split(',').includes(`${authenticationUIDProvider().value}`) ?? false
  }

  async #loadSwitches() {
    const [logger, traffic, giftHistory] = await Promise.all([
      isEnabled('logger_config'),
      isEnabled('traffic_statistics_config'),
      isEnabled('history_gift_animation_after_screen_off_config'),
    ])
    Logger.isEnabled = logger
    this.enableHistoryGiftAnimationAfterScreenOff = giftHistory
    countTraffic((store) => {
      store.isEnabled = traffic
    })
  }
}
export const deviceDataProvider = DeviceData.provider('deviceDataProvider', { keepAlive: true })

const isEnabled = (configId: string) => readConfig(configId, (config) => config?.enable === '1', false)
