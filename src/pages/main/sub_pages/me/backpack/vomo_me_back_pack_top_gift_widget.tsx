import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { DressUpType } from '#/model/me/dress_up_type'
import { PropShowcase, Showcase } from '#/pages/main/sub_pages/me/store/prop_showcase'
import { useChosen } from '#/pages/main/sub_pages/me/store/use_chosen'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { meBackPackDataProvider, meBackPackGiftsProvider } from './me_back_pack_data'
import { remainingTimeOf } from './remaining_time_of'

interface Props {
  type: DressUpType
  chosen: number | undefined
}

/** Preview at the top of the backpack page. Shows the item with the id `chosen`, or the first one if none is chosen. */
export const VomoMeBackPackTopGiftWidget = ({ type, chosen }: Props) =>
  type === DressUpType.gift ? <Gift chosen={chosen} /> : <Prop key={type} type={type} chosen={chosen} />

function Gift({ chosen }: Pick<Props, 'chosen'>) {
  const gift = useChosen(meBackPackGiftsProvider(), chosen)
  const picture = gift && <VomoNetworkImage src={gift.icon} fit="contain" error={null} />
  const price = gift && (
    <>
      <VomoCurrencyIcon currency={DigitalCurrency.coins} size={14} />
      <bdi>{formatNumberToThousands(gift.price)}</bdi>
    </>
  )
  return (
    <Showcase name={gift?.giftName} note={price}>
      {gift?.animationUrl ? (
        <VomoEffectPlayer key={gift.giftId} src={gift.animationUrl} loop fit="contain">
          {picture}
        </VomoEffectPlayer>
      ) : (
        picture
      )}
    </Showcase>
  )
}

function Prop({ type, chosen }: Props) {
  const prop = useChosen(meBackPackDataProvider(type), chosen)
  return (
    <PropShowcase type={type} prop={prop}>
      {prop && remainingTimeOf(prop)}
    </PropShowcase>
  )
}
