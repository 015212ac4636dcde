import type { ReactNode } from 'react'
import { type Close, type OpenDialog, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoGradientBorderBox } from '#/widgets/vomo_gradient_border_box'

/** Shows how many coins the user has got from a lucky bag or, if `count` is 0, that they got none. */
export const showLuckyBagResult = (count: number): OpenDialog<void> =>
  overlay.show((close) =>
    count > 0 ? <LuckyBagWinningDialog count={count} close={close} /> : <LuckyBagLosingDialog close={close} />,
  )

interface FrameProps {
  /** Classes for the size and the background. */
  className: string
  close: Close<void>
  children: ReactNode
}

/** The frame of dialogs about lucky bags, with a close button. */
export const LuckyBagResultWidget = ({ className, close, children }: FrameProps) => (
  <VomoGradientBorderBox
    className={`flex flex-col items-center rounded-w-24 bg-linear-to-b px-24 text-center ${className}`}
    line="inset-0 p-2 bg-linear-to-b from-white/30 to-transparent"
  >
    {children}
    <VomoIconButton
      icon="assets/images/ic_outline_close.webp"
      label={tr('Close')}
      isTinted
      className="absolute end-12 top-12 size-24 text-white"
      onClick={() => close()}
    />
  </VomoGradientBorderBox>
)

const LuckyBagWinningDialog = ({ count, close }: { count: number; close: Close<void> }) => (
  <LuckyBagResultWidget close={close} className="h-358 w-300 from-[#e8481f] to-[#ffc94d] pt-20 text-white">
    <h2 className="font-semibold sp-20">{tr('Congratulations!')}</h2>
    <div className="relative size-240">
      <AssetGenImage src="assets/images/ic_lucky_bag_winning_gold.webp" className="size-full" />
      <p className="absolute inset-x-0 bottom-0 flex items-center justify-center gap-4 font-semibold sp-18">
        {tr('You got')}
        <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-20" />
        <span dir="ltr">x{count}</span>
      </p>
    </div>
    <p className="mt-12 text-[#6e1f0c] sp-12">{tr('The prize has been deposited in the wallet')}</p>
  </LuckyBagResultWidget>
)

const LuckyBagLosingDialog = ({ close }: { close: Close<void> }) => (
  <LuckyBagResultWidget close={close} className="h-225 w-295 from-[#ffd768] to-[#fff6de] pt-20 text-[#6e1f0c]">
    <h2 className="font-semibold sp-20">{tr('Oh~')}</h2>
    <AssetGenImage src="assets/images/ic_lucky_bag_losing.webp" className="my-8 size-100" />
    <p className="sp-14">{tr('Keep trying, luck will come next time!')}</p>
  </LuckyBagResultWidget>
)
