import { DigitalCurrency } from '#/model/common/digital_currency'
import { CoinToUsdRes, type ConvertProportionModel } from '#/model/me/purse'
import { UserApi } from '#/services/api/user_api'
import { AsyncStateObject, MissingDataError } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { pay } from './pay'

/** The exchange rate of a currency: diamonds per dollar, or coins per gold ticket. */
export class MeWalletProportion extends AsyncStateObject<ConvertProportionModel> {
  constructor(readonly currency: number) {
    super()
  }

  async build(): Promise<ConvertProportionModel> {
    const proportion = await UserApi.getProportion(this.currency)
    if (!proportion) throw new MissingDataError()
    return proportion
  }
}
export const meWalletProportionProvider = MeWalletProportion.provider('meWalletProportionProvider')

/** Returns the server's current exchange rate, and updates the one on the screen. */
export async function rateNow(currency: number): Promise<number | undefined> {
  const proportion = await UserApi.getProportion(currency)
  const shown = meWalletProportionProvider.existing(currency)
  if (shown && proportion) shown.value = proportion
  return proportion?.current
}

/**
 * Exchanges diamonds for whole dollars. `rate` is the one that the user has seen: if it has changed, a toast says so
 * and nothing is exchanged. Returns whether it was done.
 */
export const diamondsToUsd = (usdNum: number, rate: number): Promise<boolean> =>
  pay({
    order: ['dollars', usdNum],
    send: () => UserApi.coinToUsd(new CoinToUsdRes({ currencyType: DigitalCurrency.diamonds, usdNum })),
    currency: DigitalCurrency.diamonds,
    amount: usdNum * rate,
    loadPrice: async () => usdNum * ((await rateNow(DigitalCurrency.diamonds)) ?? 0),
    done: tr('Successful'),
  })
