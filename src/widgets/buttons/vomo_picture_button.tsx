import { type ComponentProps, useRef } from 'react'
import type { AssetImage } from '#/gen/assets'
import { useIsLoadingPictures } from '#/overlay/use_hidden_until_loaded'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Text button with a picture as its background. It is invisible until the picture has loaded. */
export function VomoPictureButton({
  picture,
  className = '',
  children,
  ...rest
}: ComponentProps<'button'> & { picture: AssetImage }) {
  const background = useRef<HTMLImageElement>(null)
  const isLoading = useIsLoadingPictures(() => [background.current!], picture)
  return (
    <button {...rest} className={`isolate shrink-0 font-semibold ${isLoading ? 'invisible' : ''} ${className}`}>
      <AssetGenImage ref={background} src={picture} className="absolute inset-0 -z-1 size-full" />
      {children}
    </button>
  )
}
