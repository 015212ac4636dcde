import type { ComponentProps, SyntheticEvent } from 'react'
import type { AssetImage } from '#/gen/assets'
import { whenIdle } from '#/utils/wait'
import { retryWhileVisible } from '#/utils/watch_visibility'

interface Props extends Omit<ComponentProps<'img'>, 'src'> {
  src: AssetImage
  /** Turns with the reading direction. */
  matchTextDirection?: boolean
  /** Drawn in the colour of the text. */
  isTinted?: boolean
}

/** In a browser, a picture may get lost on its way. It stays out of sight until it has come. */
async function askAgain({ currentTarget: image }: SyntheticEvent<HTMLImageElement>) {
  if (image.dataset.isLost) return // by an attempt that goes on
  image.dataset.isLost = 'true'
  const end = new AbortController()
  await retryWhileVisible(image, end.signal, () => {
    image.src += ''
    return image.decode().then(
      () => true,
      () => false,
    )
  })
  end.abort()
  const { webkitMask } = image.style
  image.style.webkitMask = '' // it was lost, too
  void image.offsetWidth
  image.style.webkitMask = webkitMask
}

/** A picture that the application ships. One that means something, and not only to the eye, has an `alt`. */
export const AssetGenImage = ({ src, matchTextDirection, isTinted, className = '', style, ...rest }: Props) => (
  <img
    alt=""
    draggable={false}
    onError={askAgain}
    onLoad={({ currentTarget: { dataset } }) => delete dataset.isLost}
    {...rest}
    src={src}
    // A tinted picture stands out of sight, and its ground shows in its form.
    className={`data-is-lost:invisible ${className} ${matchTextDirection ? 'rtl:-scale-x-100' : ''} ${isTinted ? 'bg-current object-[-100vw_0]' : ''}`}
    crossOrigin={isTinted ? 'anonymous' : undefined} // as masks are asked for, so that one answer does for both
    style={isTinted ? { ...style, WebkitMask: `${assetUrl(src)} center / 100% 100%` } : style}
  />
)

/** The same for styles. */
export const assetUrl = (src: AssetImage): string => `url(${src})`

/** Loads one before a view shows it, when nothing urgent is loading. It stays in memory as long as somebody holds it. */
export function preloadAsset(src: AssetImage): HTMLImageElement {
  const image = new Image()
  void whenIdle().then(() => {
    image.src = src
  })
  return image
}
