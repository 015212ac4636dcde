import { units } from '#/styles/units'
import { VomoNetworkImage } from '#/widgets/network_image'
import { vomoLvTypes } from './vomo_level'

interface Props {
  icon: string | null | undefined
  level: number | null | undefined
  size: number
}

const badge =
  (type: 'wealth' | 'charm') =>
  ({ icon, level, size }: Props) =>
    icon != null &&
    level != null && (
      <span
        className={`flex shrink-0 items-center rounded-full font-bold leading-none ${vomoLvTypes[type]} ${size === 14 ? 'gap-2 pe-8 sp-10' : 'gap-4 pe-12 sp-12'}`}
        style={{ height: units(size) }}
      >
        <VomoNetworkImage src={icon} size={size} error={null} />
        <span className="text-[#ffd699]">Lv.{level}</span>
      </span>
    )

/** Badge with a user's wealth level, for rank lists. Renders nothing without an icon or a level. */
export const VomoWealthIcon = badge('wealth')
/** Badge with a user's charm level, for rank lists. Renders nothing without an icon or a level. */
export const VomoCharmIcon = badge('charm')
