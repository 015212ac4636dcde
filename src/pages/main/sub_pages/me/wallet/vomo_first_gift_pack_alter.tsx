import { VomoRechargeCoinsAlter } from '../../../../../widgets/gift_panel/vomo_recharge_coins_alter'

/** What a first recharge brings. */
export const VomoFirstGiftPackAlter = {
  show: (): Promise<void> => VomoRechargeCoinsAlter.show(),
}
