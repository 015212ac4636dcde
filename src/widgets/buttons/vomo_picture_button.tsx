import type { ComponentProps } from 'react'
import type { AssetImage } from '#/gen/assets'
import { hideUntilLoaded } from '#/utils/motion'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Hides a new button until its picture has loaded, because its text may be unreadable without it. */
const hideUntilWhole = (picture: HTMLImageElement | null) => {
  if (picture && !picture.complete)
    hideUntilLoaded(picture.parentElement!, [picture], { visibility: ['hidden', 'hidden'] })
}

/** Text button with a picture as its background. */
export const VomoPictureButton = ({
  picture,
  className = '',
  children,
  ...rest
}: ComponentProps<'button'> & { picture: AssetImage }) => (
  <button {...rest} className={`isolate shrink-0 font-semibold ${className}`}>
    <AssetGenImage ref={hideUntilWhole} src={picture} className="absolute inset-0 -z-1 size-full" />
    {children}
  </button>
)
