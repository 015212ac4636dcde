import { VomoFirstGiftPackAlter } from '../../pages/main/sub_pages/me/wallet/vomo_first_gift_pack_alter'
import { meWallerDataProvider } from '../../services/payment/me_waller_data'
import { authenticationUIDProvider } from '../../services/state_manager/authentication_state'
import { SpUtil } from '../../utils/sp_util'

/** Reminds those who have never recharged of what they get for it: each user of this phone once a day. */
export async function offerFirstGiftPack(): Promise<void> {
  if (!meWallerDataProvider().value?.isFirst) return
  const today = new Date().getDate()
  const isSameDay = (await SpUtil.getInt('last_show_first_time')) === today
  const users = isSameDay ? await SpUtil.getStringList('last_show_first_users', []) : []
  const uid = `${authenticationUIDProvider().value ?? 0}`
  if (users.includes(uid)) return
  void SpUtil.setInt('last_show_first_time', today)
  void SpUtil.setStringList('last_show_first_users', [...users, uid])
  VomoFirstGiftPackAlter.show()
}
