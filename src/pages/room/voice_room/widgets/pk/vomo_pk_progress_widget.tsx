import { formatRank } from '#/extension/ex_int'
import { clamp } from '#/utils/numbers'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  red: number
  blue: number
  /** Classes for size and position. */
  className: string
  /** Adds the scores as numbers, and animations. Used while the PK is running. */
  isAnimated?: boolean
}

/**
 * Returns the red share of the bar, from 0.14 to 0.9, so that both colours stay visible. It is 0.5 while both scores
 * are 0.
 */
const redShareOf = (red: number, blue: number): number =>
  red > 0 || blue > 0 ? clamp(red / (red + blue), 0.14, 0.9) : 0.5

/** Both scores as one bar, which is divided between red and blue. */
export function VomoPkProgressWidget({ red, blue, className, isAnimated = false }: Props) {
  const end = `calc((100% - 20 * var(--w)) * ${redShareOf(red, blue)} + 10 * var(--w))`
  return (
    <div
      dir="ltr"
      className={`relative h-16 shrink-0 rounded-full bg-linear-to-b from-[#5511db] to-[#479cff] font-semibold text-white sp-12 ${className}`}
    >
      {isAnimated && (
        <VomoEffectPlayer src="assets/animations/pk_blue_progress.pag" loop className="absolute inset-0" />
      )}
      <div
        className="absolute inset-y-0 start-0 overflow-clip rounded-s-full bg-linear-to-b from-[#df0001] to-[#fa1568] transition-[width] duration-300"
        style={{ width: end }}
      >
        {isAnimated && <VomoEffectPlayer src="assets/animations/pk_red_progress.pag" loop className="size-full" />}
      </div>
      {isAnimated && (
        <div className="absolute inset-0 flex items-center justify-between px-10">
          <span>{formatRank(red)}</span>
          <span>{formatRank(blue)}</span>
        </div>
      )}
      <div className="absolute top-1/2 w-20 -translate-1/2 transition-[left] duration-300" style={{ left: end }}>
        {isAnimated ? (
          <VomoEffectPlayer src="assets/animations/pk_indicator.pag" loop className="h-36 w-20" />
        ) : (
          <AssetGenImage src="assets/images/pk_indicator.webp" className="h-28 w-20" />
        )}
      </div>
    </div>
  )
}
