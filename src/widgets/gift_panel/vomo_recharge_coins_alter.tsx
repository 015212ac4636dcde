import { envProvider } from '../../config/env'
import type { MeModel } from '../../model/me/me_model'
import { overlay, type Shown } from '../../overlay/overlay'
import { CommonUtils } from '../../utils/common_utils'
import { tr, translation } from '../../utils/translate'
import { CoinSellerCard } from './coin_seller_card'

/** Leads users who lack coins to more of them. */
export const VomoRechargeCoinsAlter = {
  /** The small form of the wallet, over whatever is open. Settles when it closes. */
  show(): Shown<void> {
    const { language } = translation.state
    const url = CommonUtils.changeToURL(envProvider().state.walletHalfUrl, { language })
    return overlay.show(<iframe title={tr('Recharge')} src={url} className="h-[60cqh] w-full border-0" />, {
      alignment: 'bottom',
      label: tr('Recharge'),
    })
  },

  /** Somebody who sells coins to others. */
  showCoiner: (seller: MeModel): Shown<void> =>
    overlay.show((close) => <CoinSellerCard seller={seller.userBaseInfo} close={close} />, { tag: 'gameCoinerModal' }),
}
