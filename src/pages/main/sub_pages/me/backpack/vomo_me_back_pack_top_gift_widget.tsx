import type { ReactNode } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { DressUpType } from '#/model/me/dress_up_type'
import { showPropPreview } from '#/pages/main/sub_pages/me/store/show_prop_preview'
import { useChosen } from '#/pages/main/sub_pages/me/store/use_chosen'
import { isScene, WornPreview } from '#/pages/main/sub_pages/me/store/worn_preview'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { meBackPackDataProvider, meBackPackGiftsProvider } from './me_back_pack_data'
import { timeOf } from './time_of'

interface Props {
  type: DressUpType
  chosen: number | undefined
}

/** Shows the chosen thing at the top of the backpack. */
export const VomoMeBackPackTopGiftWidget = ({ type, chosen }: Props) => (
  <div className="relative flex h-200 shrink-0 flex-col items-center justify-end gap-8 pb-16">
    {type === DressUpType.gift ? <Gift chosen={chosen} /> : <Prop key={type} type={type} chosen={chosen} />}
  </div>
)

function Gift({ chosen }: Pick<Props, 'chosen'>) {
  const gift = useChosen(meBackPackGiftsProvider(), chosen)
  if (!gift) return null
  const picture = <VomoNetworkImage src={gift.icon} fit="contain" error={null} />
  return (
    <>
      <div className="h-130 w-280">
        {gift.animationUrl ? (
          <VomoEffectPlayer key={gift.giftId} src={gift.animationUrl} loop fit="contain">
            {picture}
          </VomoEffectPlayer>
        ) : (
          picture
        )}
      </div>
      <Name name={gift.giftName}>
        <VomoCurrencyIcon currency={DigitalCurrency.coins} size={14} />
        <bdi>{formatNumberToThousands(gift.price)}</bdi>
      </Name>
    </>
  )
}

function Prop({ type, chosen }: Props) {
  const prop = useChosen(meBackPackDataProvider(type), chosen)
  if (!prop) return null
  return (
    <>
      <div className="flex h-130 w-300 items-center justify-center">
        {isScene(type) ? (
          <div className="relative">
            <VomoNetworkImage src={prop.icon} width={90} height={130} error={null} className="rounded-w-8" />
            <VomoIconButton
              icon="assets/images/ic_outline_scale.webp"
              label={tr('preview')}
              className="absolute! end-8 top-8 size-28 rounded-full bg-black/30 p-4"
              onClick={() => showPropPreview(type, prop)}
            />
          </div>
        ) : (
          <WornPreview key={prop.id} type={type} prop={prop} />
        )}
      </div>
      <Name name={prop.name}>{timeOf(prop)}</Name>
    </>
  )
}

const Name = ({ name, children }: { name: string | null; children: ReactNode }) => (
  <div className="flex max-w-full flex-col items-center gap-2 px-24">
    <p dir="auto" className="max-w-full truncate font-semibold sp-16">
      {name}
    </p>
    <p className="flex items-center gap-4 text-white/60 sp-12">{children}</p>
  </div>
)
