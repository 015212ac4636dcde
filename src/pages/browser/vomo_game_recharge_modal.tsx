import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoRechargeCoinsAlter } from '#/widgets/gift_panel/vomo_recharge_coins_alter'

const TAG = 'game_recharge'

/** Offers the user to buy coins, after a web page's request has failed because they have too few. */
export async function offerRecharge(): Promise<void> {
  if (overlay.isShowing(TAG)) return
  const wantsCoins = await overlay.show<boolean>((close) => <VomoGameRechargeModal close={close} />, {
    tag: TAG,
    maskColor: '#0000008a',
  })
  if (wantsCoins) await VomoRechargeCoinsAlter.show()
}

const VomoGameRechargeModal = ({ close }: { close: (wantsCoins?: boolean) => void }) => (
  <div className="relative flex w-300 flex-col overflow-clip rounded-w-16 text-center text-[#212121]">
    <AssetGenImage src="assets/images/game_recharge_head.webp" className="h-58 w-full" />
    <VomoIconButton
      icon="assets/images/ic_outline_close02.webp"
      label={tr('Close')}
      className="absolute end-16 top-16 size-14"
      onClick={() => close()}
    />
    <div className="flex min-h-190 flex-col items-center justify-between gap-12 bg-linear-to-b from-[#fff1c3] to-white px-24 pt-16 pb-24 font-medium sp-18">
      <h2>{tr('Tips')}</h2>
      <p className="line-clamp-4">{tr('Insufficient balance, recharge now!')}</p>
      <button
        className="h-40 w-198 shrink-0 rounded-w-30 bg-linear-to-r from-[#ff4356] to-[#ff24b7] text-white sp-15 active:opacity-70"
        onClick={() => close(true)}
      >
        {tr('Recharge')}
      </button>
    </div>
  </div>
)
