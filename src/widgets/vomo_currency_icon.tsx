import type { AssetImage } from '../gen/assets'
import { units } from '../styles/units'
import { AssetGenImage } from './asset_gen_image'

/** Coins, diamonds, dollars and gold tickets, by their numbers. */
const icons: readonly (AssetImage | undefined)[] = [
  undefined,
  'assets/images/ic_others_coin.webp',
  'assets/images/ic_others_diamond.webp',
  'assets/images/ic_others_usd.webp',
  'assets/images/golden_icon.webp',
]

/** The picture of a currency; nothing for an unknown one. */
export function VomoCurrencyIcon({ size, currency }: { size: number; currency: number | null | undefined }) {
  const icon = icons[currency ?? 0]
  return icon && <AssetGenImage src={icon} className="shrink-0" style={{ width: units(size), height: units(size) }} />
}
