import type { AssetImage } from '#/gen/assets'
import { assetUrl } from '#/widgets/asset_gen_image'

interface Props {
  src: AssetImage
  /** Heights of the whole picture, and of its upper and lower part, which aren't stretched. */
  height: number
  top: number
  bottom: number
}

/** Background picture for a card of any height. Only its middle is stretched. */
export const StretchedBackground = ({ src, height, top, bottom }: Props) => (
  <div
    aria-hidden
    className="absolute inset-0 -z-1 border-0 border-transparent border-solid rtl:-scale-x-100"
    style={{
      borderImage: `${assetUrl(src)} ${(100 * top) / height}% 0 ${(100 * bottom) / height}% fill / calc(${top} * var(--w)) 0 calc(${bottom} * var(--w))`,
    }}
  />
)
