import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { isFirstToday } from '#/services/state_manager/first_today'

const FirstGiftPack = lazyPage(
  async () => (await import('#/pages/main/sub_pages/me/wallet/first_gift_pack')).FirstGiftPack,
)

/** Sheet that offers extra gifts for the user's first recharge. */
export const VomoFirstGiftPackAlter = {
  show: () => overlay.show((close) => <FirstGiftPack close={() => close()} />, { alignment: 'bottom' }),
}

/** Opens `VomoFirstGiftPackAlter` if the user has never recharged, but at most once a day. */
export async function offerFirstGiftPack(): Promise<void> {
  if (!meWallerDataProvider().value?.isFirst) return
  if (await isFirstToday('last_show_first_time', 'last_show_first_users')) void VomoFirstGiftPackAlter.show()
}
