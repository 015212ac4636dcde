import type { ComponentProps } from 'react'
import type { AssetImage } from '../gen/assets'

interface Props extends Omit<ComponentProps<'img'>, 'src'> {
  src: AssetImage
  /** Turns with the reading direction. */
  matchTextDirection?: boolean
  /** Drawn in the colour of the text. Its size comes from its class. */
  isTinted?: boolean
}

/** A picture that the application ships. */
export function AssetGenImage({ src, matchTextDirection, isTinted, className = '', ...rest }: Props) {
  const look = `max-w-none shrink-0 ${className} ${matchTextDirection ? 'rtl:-scale-x-100' : ''}`
  return isTinted ? (
    <span
      role="img"
      aria-label={rest.alt}
      className={`inline-block bg-current ${look}`}
      style={{ WebkitMask: `url(${src}) center / contain no-repeat` }}
    />
  ) : (
    <img alt="" draggable={false} {...rest} src={src} className={look} />
  )
}
