import type { Shown } from '../../../../../overlay/overlay'
import { VomoRechargeCoinsAlter } from '../../../../../widgets/gift_panel/vomo_recharge_coins_alter'

/** What a first recharge brings. */
export const VomoFirstGiftPackAlter = {
  show: (): Shown<void> => VomoRechargeCoinsAlter.show(),
}
