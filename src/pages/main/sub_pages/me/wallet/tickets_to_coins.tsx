import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'

interface Props {
  tickets: number
  /** Coins per ticket. Undefined until it is known, and null if the receiver gets the tickets themselves. */
  rate: number | null | undefined
  className: string
}

/** Shows a number of gold tickets and, unless `rate` is null, the coins that the receiver gets for them. */
export const TicketsToCoins = ({ tickets, rate, className }: Props) => (
  <span className={`flex items-center gap-8 font-bold ${className}`}>
    <VomoCurrencyIcon currency={DigitalCurrency.goldTickets} size={20} />
    <bdi>{formatNumberToThousands(tickets)}</bdi>
    {rate !== null && (
      <>
        <AssetGenImage src="assets/images/ic_outline_convert.webp" className="size-16" isTinted matchTextDirection />
        <VomoCurrencyIcon currency={DigitalCurrency.coins} size={20} />
        <bdi>{formatNumberToThousands(rate && tickets * rate)}</bdi>
      </>
    )}
  </span>
)
