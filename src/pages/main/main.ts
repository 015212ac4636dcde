import { gameNotifyBarrageListProvider } from '#/pages/game/big_win/game_notify_barrage_list'
import { rocketNoticesProvider } from '#/pages/room/voice_room/widgets/rocket/rocket_notices'
import { kpzManager } from '#/services/http/kpz_manager'
import { conversationListProvider, conversationUnreadCountProvider } from '#/services/im/conversation_list'
import { iMManagerProvider } from '#/services/im/im_manager'
import { pushManagerProvider } from '#/services/im/push_manager'
import { longLinkManagerProvider } from '#/services/long_link/long_link_manager'
import { paymentProvider } from '#/services/payment/payment'
import { gameAlertBigWinControllerProvider } from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { voiceRoomConfigCacheProvider } from '#/services/room_manager/config/voice_room_config_cache'
import { faceListDataProProvider } from '#/services/room_manager/mic_area/emoji_provider'
import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { agoraChannelLifecycleConfigCacheProvider } from '#/services/room_manager/rtc/agora_channel_lifecycle_config'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { voiceEngines } from '#/services/room_manager/rtc/voice_engine'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { onReturn } from '#/services/state_manager/phone/lifecycle_state'
import { tabIndexProvider } from '#/services/state_manager/tab_index'
import { strategyPushControllerProvider } from '#/services/strategy_push/strategy_push_controller'
import { vomoTrafficStatsServiceProvider } from '#/services/traffic_stats/vomo_traffic_stats_service'
import { AsyncStateObject } from '#/state/state_object'
import { retryImport, whenIdle } from '#/utils/wait'
import { showStartPrompts } from './prompts/start_prompts'
import { nobleNoticesProvider } from './sub_pages/me/aristocracy/noble_notices'
import { badgePreviewBlockProvider } from './sub_pages/me/badge/badge_preview_block'

/** Services that run while a signed-in user has the main page open. A new service is added here. */
const services = [myUserInfoProvider, iMManagerProvider, longLinkManagerProvider, agoraRtcManagerProvider]
/** State objects that stay alive while the main page is open. */
const states = [
  pushManagerProvider,
  conversationListProvider,
  conversationUnreadCountProvider,
  roomMicAreaStateControllerProvider,
  faceListDataProProvider,
  rocketNoticesProvider,
  gameAlertBigWinControllerProvider,
  gameNotifyBarrageListProvider,
  nobleNoticesProvider,
  badgePreviewBlockProvider,
  paymentProvider,
  strategyPushControllerProvider,
]

/** Runs the services while the main page is open, and loads the remote configuration once they have started. */
export class Main extends AsyncStateObject<void> {
  #startPrompts: Promise<void> | undefined

  async build(): Promise<void> {
    this.onDispose(() => {
      if (this.isDisposed) tabIndexProvider().state = 0
    })
    // The profile may have changed meanwhile: a friend may have given the user VIP days.
    this.onDispose(onReturn(() => void myUserInfoProvider().syncMyUserInfo()))
    // Loads the server's settings for this device. Until this succeeds, default values apply.
    const introduce = () =>
      deviceDataProvider()
        .getClientInitData()
        .catch((error) => this.retryOnReconnect(error, introduce))
    if (!deviceDataProvider().state) void introduce()
    void vomoTrafficStatsServiceProvider().reportAfterEnterMainPage()
    const running = services.map((service) => service())
    for (const object of [...running, ...states.map((state) => state())]) this.onDispose(object.listen())
    await Promise.all(running.map((service) => service instanceof AsyncStateObject && service.future))
    await whenIdle()
    void kpzManager.loadConfig()
    agoraChannelLifecycleConfigCacheProvider()
    voiceRoomConfigCacheProvider()
    void retryImport(voiceEngines.load) // otherwise the first room would wait for it
  }

  /**
   * Shows the dialogs after the start, like an update or the welcome gifts. Only the first call has an effect: a change
   * of language mounts the page again, which calls this a second time.
   */
  showStartPrompts(isNewUser: boolean): void {
    this.#startPrompts ??= showStartPrompts(isNewUser)
  }
}
export const mainProvider = Main.provider('mainProvider')
