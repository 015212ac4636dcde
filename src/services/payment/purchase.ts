import { tr } from '../../utils/translate'
import { showCenterToast } from '../../widgets/vomo_toast'

export interface PurchaseOptions {
  /** One of the packages for a first recharge. */
  isFirst?: boolean
  countryRechargeChannelConfigId?: string
}

/** Buys a package of coins in the phone's store. Gives whether the store has taken the order. */
export async function purchase(_productId: string, _options: PurchaseOptions = {}): Promise<boolean> {
  showCenterToast(tr('Fail payment'))
  return false
}
