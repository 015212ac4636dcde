import type { ComponentProps } from 'react'
import type { AssetImage } from '#/gen/assets'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props extends ComponentProps<'button'> {
  icon: AssetImage
  /** What a screen reader calls it. */
  label: string
  /** The size of the picture, and the button's place. */
  className: string
  matchTextDirection?: boolean
  isTinted?: boolean
}

/** A picture to tap. */
export const VomoIconButton = ({
  icon,
  label,
  className,
  matchTextDirection = false,
  isTinted = false,
  ...rest
}: Props) => (
  <button type="button" {...rest} aria-label={label} className={`reach shrink-0 ${className}`}>
    <AssetGenImage src={icon} className="size-full" {...{ matchTextDirection, isTinted }} />
  </button>
)
