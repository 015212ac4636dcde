import type { ComponentProps } from 'react'
import type { AssetImage } from '#/gen/assets'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props extends ComponentProps<'button'> {
  icon: AssetImage
  /** Name for screen readers. */
  label: string
  /** Classes for the size of the picture and the position of the button. */
  className: string
  matchTextDirection?: boolean
  isTinted?: boolean
}

/** Button that consists of a picture. Its touch area is at least 44 pixels wide and high. */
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
