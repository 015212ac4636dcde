import { formatNumberToThousands, formatUSDString } from '#/extension/ex_int'
import { paymentProvider } from '#/services/payment/payment'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Loaded } from '#/widgets/list_view/loaded'
import { ONCE_A_SECOND, tap } from '#/widgets/tap'

/** List of coin packages, which users buy with money. A tap on a price starts the purchase. */
export const VomoCoinRechargeArea = () => (
  <ul className="flex min-h-320 flex-col divide-y divide-white/10">
    <Loaded of={paymentProvider()}>
      {(packages) =>
        packages.map(({ id, coinAmount, dollarAmount }) => (
          <li key={id} className="flex h-64 items-center gap-8 px-16">
            <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-24" />
            <span className="me-auto font-bold text-gold sp-16">{formatNumberToThousands(coinAmount)}</span>
            <button
              dir="ltr"
              className="reach h-32 min-w-80 rounded-full bg-golden px-12 font-semibold text-on-gold sp-13"
              {...tap(() => void paymentProvider().buyConsumable(id), ONCE_A_SECOND)}
            >
              $ {formatUSDString(dollarAmount)}
            </button>
          </li>
        ))
      }
    </Loaded>
  </ul>
)
