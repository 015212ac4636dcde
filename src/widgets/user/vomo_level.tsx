import { UNKNOWN } from '#/extension/ex_int'
import { units } from '#/styles/units'
import { VomoNetworkImage } from '#/widgets/network_image'

/** Classes for the colours of each kind of level: activity, charm and wealth. */
export const vomoLvTypes = {
  avtive: 'bg-linear-to-l from-[#002e8d] to-[#3d83ff] text-[#e5eeff]',
  charm: 'bg-linear-to-l from-[#271779] to-[#814cbf] text-[#f7f4ff]',
  wealth: 'bg-linear-to-l from-[#3d1200] to-[#855000] text-[#ffd699]',
}
type VomoLvType = keyof typeof vomoLvTypes

interface Props {
  type: VomoLvType
  level: number | null | undefined
  icon: string | null | undefined
  height?: number
}

/** Badge with the icon and number of a level. */
export const VomoTagLvWidget = ({ type, level, icon, height = 18 }: Props) => (
  <span
    className={`flex shrink-0 items-center gap-2 rounded-full ps-2 pe-8 ${vomoLvTypes[type]}`}
    style={{ height: units(height) }}
  >
    <VomoNetworkImage src={icon} size={height} error={null} />
    <bdi className="font-bold sp-10 first:ps-6">Lv.{level ?? UNKNOWN}</bdi>
  </span>
)
