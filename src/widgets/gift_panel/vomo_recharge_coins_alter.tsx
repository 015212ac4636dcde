import { envProvider } from '#/config/env'
import type { MeModel } from '#/model/me/me_model'
import { type OpenDialog, overlay } from '#/overlay/overlay'
import { LinkHandle } from '#/utils/links/link_handle'
import { CoinSellerCard } from './coin_seller_card'

/** Leads users who lack coins to more of them. */
export const VomoRechargeCoinsAlter = {
  /** The half-height wallet, over whatever is open. Settles when it closes. */
  show: (): Promise<void> => LinkHandle.pushWebViewSheet(envProvider().state.walletHalfUrl),

  /** Somebody who sells coins to others. */
  showCoiner: (seller: MeModel): OpenDialog<void> =>
    overlay.show((close) => <CoinSellerCard seller={seller.userBaseInfo} close={close} />),
}
