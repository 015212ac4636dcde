import { VomoAristocracyOnlineData } from '#/model/me/aristocracy_news'
import { AristocracyOnlineElement } from '#/pages/room/voice_room/widgets/gift_barrage/banner_cards'
import { FlyingBanner } from '#/pages/room/voice_room/widgets/gift_barrage/gift_barrage_animation'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'

/**
 * Shows a banner when a user with a noble title comes online, once its animations are loaded. Skips banners for other
 * countries, and all banners while an app store reviews this version.
 */
export async function announceNoble(news: unknown): Promise<void> {
  const device = deviceDataProvider()
  if (device.state?.isVersionAuditing || device.isContainWithMyUID()) return
  const noble = VomoAristocracyOnlineData.fromJson(news)
  if (!canShowPrizeNotification(noble)) return
  const { userInfo: user, onlineAnimationUrlBg: background, onlineAnimationUrlForward: front } = noble
  if (!background || !front) return
  const films = await Promise.all([background, front].map((film) => VomoResLoader.load(film)))
  if (!films.every((film) => film?.size)) return
  const message = GlobalTextDecoration.toggle(noble.arMsg, noble.enMsg, { tr: noble.trMsg, id: noble.idMsg })
  const open = () => router.go(MeHomePageRoute({ userUid: user.uid, isPopChat: false }))
  longLinkGlobalHandlerProvider().addBarrage((close) => (
    <FlyingBanner onTap={open} close={close}>
      <AristocracyOnlineElement {...{ user, message, background, front }} icon={noble.aristocracyIcon} />
    </FlyingBanner>
  ))
}
