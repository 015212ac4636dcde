import type { ComponentProps } from 'react'
import type { AssetImage } from '#/gen/assets'

interface Props extends Omit<ComponentProps<'img'>, 'src'> {
  src: AssetImage
  /** Turns with the reading direction. */
  matchTextDirection?: boolean
  /** Drawn in the colour of the text. */
  isTinted?: boolean
}

/** A picture that the application ships. */
export const AssetGenImage = ({ src, matchTextDirection, isTinted, className = '', style, ...rest }: Props) => (
  <img
    alt=""
    draggable={false}
    // In a browser without a network, what wasn't needed before can't be had until there is one.
    onError={({ currentTarget: image }) => {
      image.classList.add('invisible')
      addEventListener('online', () => (image.src += ''), { once: true })
    }}
    onLoad={({ currentTarget }) => currentTarget.classList.remove('invisible')}
    {...rest}
    src={src}
    // A tinted picture stands out of sight, and its ground shows in its form.
    className={`${className} ${matchTextDirection ? 'rtl:-scale-x-100' : ''} ${isTinted ? 'bg-current object-[-100vw_0]' : ''}`}
    style={isTinted ? { ...style, WebkitMask: `url(${src}) center / 100% 100%` } : style}
  />
)
