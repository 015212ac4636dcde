import { type ComponentProps, useRef } from 'react'
import type { AssetImage } from '#/gen/assets'
import { useIsIncomplete } from '#/overlay/use_grounds'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Text button with a picture as its background. It is invisible until the picture has loaded. */
export function VomoPictureButton({
  picture,
  className = '',
  children,
  ...rest
}: ComponentProps<'button'> & { picture: AssetImage }) {
  const ground = useRef<HTMLImageElement>(null)
  const isIncomplete = useIsIncomplete(() => [ground.current!], picture)
  return (
    <button {...rest} className={`isolate shrink-0 font-semibold ${isIncomplete ? 'invisible' : ''} ${className}`}>
      <AssetGenImage ref={ground} src={picture} className="absolute inset-0 -z-1 size-full" />
      {children}
    </button>
  )
}
