/*
 * Shows a seller's avatar, name, number, country and coin balance in a decorated card. The card
 * holds no state of its own: the caller passes in the seller and the function that closes the
 * dialog. Both the close icon and the chat button call that function, and the chat button then
 * opens a conversation with the seller.
 */
import { formatNumberToThousands } from '#/extension/ex_int'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'

/** Dialog about a user who sells coins, with their coin balance and a button to chat with them. */
export function CoinSellerCard({ seller, close }: { seller: BaseUserInfo; close: () => void }) {
  // Closes the dialog before the import starts, so the card doesn't stay on the screen while the
  // chat page loads.
  const chat = async () => {
    close()
    // Imported on demand, so this module doesn't pull in the chat page until somebody taps the
    // button.
    const { P2PChatPage } = await import('#/pages/p2p_chat/p2p_chat_page')
    void P2PChatPage.show(`${seller.uid}`)
  }
  // `isolate` gives the card its own stacking context. Without it, the background picture with its
  // negative z-index could slip behind whatever lies under the card. A missing balance is shown as
  // 0.
  return (
    <div className="relative isolate flex h-405 w-302 flex-col items-center pt-76">
      <AssetGenImage src="assets/images/icon_game_recharge_modal.webp" className="absolute inset-0 -z-1 size-full" />
      <VomoIconButton
        icon="assets/images/icon_game_recharge_close.webp"
        label={tr('Close')}
        className="absolute! end-4 top-4 size-20"
        onClick={close}
      />
      <h2 className="bg-linear-to-b from-[#b57bff] to-[#6a2be2] bg-clip-text font-bold text-transparent leading-tight sp-22">
        {tr('Coin-sale')}
      </h2>
      <div className="mt-20 mb-20">
        <VomoAvatarWidget avatar={seller.avatar} gender={seller.gender} frame={seller.avatarWidget} size={80} />
      </div>
      <p className="max-w-240 truncate font-bold text-black/80 sp-14">{seller.nick}</p>
      <div className="my-8 flex items-center gap-6">
        <VomoUserIdWidget id={seller.userNo} hasPrettyNo={seller.hasPrettyNo} />
        <VomoCountryWidget countryCode={seller.countryCode} className="h-14 w-21 rounded-w-4" />
        <AssetGenImage src="assets/images/icon_game_recharge_sale.webp" className="h-14 w-63" />
      </div>
      <p className="flex h-34 w-269 items-center justify-center gap-4 rounded-w-10 bg-[#6a2be2]/10 text-[#6a2be2] sp-13">
        {tr('Coin balance')}: <b>{formatNumberToThousands(seller.coin ?? 0)}</b>
      </p>
      <button
        className="mt-18 h-50 w-246 rounded-full bg-linear-to-r from-[#ffd84d] to-[#ff9a2e] font-semibold text-[#5a2a00] sp-16"
        onClick={chat}
      >
        {tr('Chat')}
      </button>
    </div>
  )
}
