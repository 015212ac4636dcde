import type { ComponentProps } from 'react'
import type { AssetImage } from '#/gen/assets'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Text button with a picture as its background. */
export const VomoPictureButton = ({
  picture,
  className = '',
  children,
  ...rest
}: ComponentProps<'button'> & { picture: AssetImage }) => (
  <button {...rest} className={`isolate shrink-0 font-semibold ${className}`}>
    <AssetGenImage src={picture} className="absolute inset-0 -z-1 size-full" />
    {children}
  </button>
)
