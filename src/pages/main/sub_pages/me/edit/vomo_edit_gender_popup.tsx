import { useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'

/** Lets the user choose their gender. Resolves to 1 for male, 2 for female, or undefined if they cancel. */
export const pickGender = () =>
  overlay.show<number>((close) => <VomoEditGenderPopup close={close} />, {
    alignment: 'bottom',
    clickMaskDismiss: false,
  })

function VomoEditGenderPopup({ close }: { close: (gender?: number) => void }) {
  const [gender, setGender] = useState<number>()
  const tile = (value: number, icon: AssetImage, label: string) => (
    <button
      aria-pressed={gender === value}
      className="flex h-88 grow basis-0 flex-col items-center justify-center gap-8 rounded-w-12 border border-transparent bg-main-gray aria-pressed:border-[#17ebad] aria-pressed:bg-[#e8fdf7]"
      onClick={() => setGender(value)}
    >
      <AssetGenImage src={icon} className="size-32" />
      {label}
    </button>
  )
  return (
    <div className="flex w-full flex-col gap-24 rounded-t-w-24 bg-white px-16 pb-[calc(24*var(--w)+env(safe-area-inset-bottom))] text-black/90 sp-14">
      <VomoDialogIcon />
      <h2 className="text-center font-semibold sp-16">{tr('Gender')}</h2>
      <div className="flex gap-16">
        {tile(1, 'assets/images/ic_male.webp', tr('Male'))}
        {tile(2, 'assets/images/ic_female.webp', tr('Female'))}
      </div>
      <div className="flex h-48 gap-16 font-semibold *:grow *:basis-0 *:rounded-full">
        <button className="bg-main-gray text-black/60" onClick={() => close()}>
          {tr('Cancel')}
        </button>
        <button className="bg-black text-white" onClick={() => close(gender)}>
          {tr('Confirm')}
        </button>
      </div>
    </div>
  )
}
