import { envProvider } from '#/config/env'
import type { MeModel } from '#/model/me/me_model'
import { type OpenDialog, overlay } from '#/overlay/overlay'
import { LinkHandle } from '#/utils/links/link_handle'
import { CoinSellerCard } from './coin_seller_card'

/** Dialogs for a user who needs more coins. */
export const VomoRechargeCoinsAlter = {
  /** Opens the wallet in a sheet of half the screen's height. Resolves when the sheet closes. */
  show: (): Promise<void> => LinkHandle.pushWebViewSheet(envProvider().state.walletHalfUrl),

  /** Opens a dialog about a user who sells coins, with a button to chat with them. */
  showCoiner: (seller: MeModel): OpenDialog<void> =>
    overlay.show((close) => <CoinSellerCard seller={seller.userBaseInfo} close={close} />),
}
