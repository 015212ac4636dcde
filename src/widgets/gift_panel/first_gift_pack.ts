import { VomoFirstGiftPackAlter } from '../../pages/main/sub_pages/me/wallet/vomo_first_gift_pack_alter'
import { meWallerDataProvider } from '../../services/payment/me_waller_data'
import { isFirstToday } from '../../services/state_manager/first_today'

/** Reminds those who have never recharged of what they get for it: each user of this phone once a day. */
export async function offerFirstGiftPack(): Promise<void> {
  if (!meWallerDataProvider().value?.isFirst) return
  if (await isFirstToday('last_show_first_time', 'last_show_first_users')) void VomoFirstGiftPackAlter.show()
}
