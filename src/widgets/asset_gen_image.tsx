import type { ComponentProps } from 'react'
import type { AssetImage } from '../gen/assets'

interface Props extends Omit<ComponentProps<'img'>, 'src'> {
  src: AssetImage
  /** Turns with the reading direction. */
  matchTextDirection?: boolean
}

/** A picture that the application ships. */
export const AssetGenImage = ({ src, matchTextDirection, className = '', ...rest }: Props) => (
  <img
    alt=""
    draggable={false}
    {...rest}
    src={src}
    className={`${className} ${matchTextDirection ? 'rtl:-scale-x-100' : ''}`}
  />
)
