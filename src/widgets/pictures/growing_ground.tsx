import type { AssetImage } from '#/gen/assets'
import { assetUrl } from '#/widgets/asset_gen_image'

interface Props {
  src: AssetImage
  /** Of the whole picture, and of the parts above and below that always look the same. */
  height: number
  top: number
  bottom: number
}

/** A picture behind a card of any height: only its middle grows. */
export const GrowingGround = ({ src, height, top, bottom }: Props) => (
  <div
    aria-hidden
    className="absolute inset-0 -z-1 border-0 border-transparent border-solid rtl:-scale-x-100"
    style={{
      borderImage: `${assetUrl(src)} ${(100 * top) / height}% 0 ${(100 * bottom) / height}% fill / calc(${top} * var(--w)) 0 calc(${bottom} * var(--w))`,
    }}
  />
)
