import type { AssetImage } from '#/gen/assets'
import { useAfterPaint } from '#/utils/after_paint'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  pictures: readonly AssetImage[]
  index: number
  className: string
}
const noPictures: readonly AssetImage[] = []

/**
 * Background of the nobility page or the VIP page. It has one picture for each grade or level, and fades to another one
 * when `index` changes.
 */
export function RankBackgrounds({ pictures, index, className }: Props) {
  const ready = useAfterPaint(pictures, noPictures) // the visible picture is loaded first
  return pictures.map(
    (picture, i) =>
      (i === index || ready.includes(picture)) && (
        <AssetGenImage
          key={picture}
          src={picture}
          decoding={i === index ? 'sync' : 'async'}
          className={`pointer-events-none absolute transition-opacity duration-300 ${i === index ? '' : 'opacity-0'} ${className}`}
        />
      ),
  )
}
