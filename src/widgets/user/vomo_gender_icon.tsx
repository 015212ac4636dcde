/*
 * Shows the sign for a gender code: 1 is male, 2 is female, and any other value, also null, gives
 * the unknown sign.
 */
import { units } from '#/styles/units'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

const signs = {
  male: 'assets/images/icon_gender_male.webp',
  female: 'assets/images/icon_gender_female.webp',
  'gender unknown': 'assets/images/icon_gender_unknown.webp',
} as const

export function VomoGenderIcon({ gender, size }: { gender: number | null | undefined; size: number }) {
  // The name is both the key in `signs` and the text that `tr` translates for screen readers, so a
  // renamed key also needs a translation.
  const name = gender === 1 ? 'male' : gender === 2 ? 'female' : 'gender unknown'
  return <AssetGenImage src={signs[name]} alt={tr(name)} className="shrink-0" style={{ width: units(size) }} />
}
