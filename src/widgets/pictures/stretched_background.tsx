import type { AssetImage } from '#/gen/assets'
import { AssetGenImage, assetUrl } from '#/widgets/asset_gen_image'

interface Props {
  src: AssetImage
  /** Height of the whole picture, in units of 1/375 of the screen's width. */
  height: number
  /** Height of the picture's upper part, which isn't stretched. */
  top: number
  /** Height of the picture's lower part, which isn't stretched. */
  bottom: number
}

/** Background picture for a card of any height. Only the middle of the picture is stretched. */
export const StretchedBackground = ({ src, height, top, bottom }: Props) => (
  <AssetGenImage
    src={src}
    // The picture itself is moved out of its box. Only its border image is visible.
    className="absolute inset-0 -z-1 size-full border-0 border-transparent border-solid object-[-100vw_0] rtl:-scale-x-100"
    style={{
      borderImage: `${assetUrl(src)} ${(100 * top) / height}% 0 ${(100 * bottom) / height}% fill / calc(${top} * var(--w)) 0 calc(${bottom} * var(--w))`,
    }}
  />
)
