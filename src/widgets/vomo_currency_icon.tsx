/*
 * Looks up the picture for a currency's number and draws it in a square of `size`.
 */
import type { AssetImage } from '#/gen/assets'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { units } from '#/styles/units'
import { AssetGenImage } from './asset_gen_image'

/**
 * A new currency needs an entry here, or its icon stays away.
 */
const icons: Readonly<Record<number, AssetImage>> = {
  [DigitalCurrency.coins]: 'assets/images/ic_others_coin.webp',
  [DigitalCurrency.diamonds]: 'assets/images/ic_others_diamond.webp',
  [DigitalCurrency.dollars]: 'assets/images/ic_others_usd.webp',
  [DigitalCurrency.goldTickets]: 'assets/images/golden_icon.webp',
}

/** Icon of a currency. Renders nothing for an unknown one. */
export function VomoCurrencyIcon({ size, currency }: { size: number; currency: number | null | undefined }) {
  // A missing currency is looked up as 0. A number without an entry gives undefined, which the
  // next line returns, so React renders nothing.
  const icon = icons[currency ?? 0]
  return icon && <AssetGenImage src={icon} className="shrink-0" style={{ width: units(size), height: units(size) }} />
}
