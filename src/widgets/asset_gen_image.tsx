import { type ComponentProps, type SyntheticEvent, useLayoutEffect, useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { isNative } from '#/platform/native'
import { whenIdle } from '#/utils/wait'
import { retryWhileVisible } from '#/utils/watch_visibility'

interface Props extends Omit<ComponentProps<'img'>, 'src'> {
  src: AssetImage
  /** Mirrors the picture in right-to-left languages. */
  matchTextDirection?: boolean
  /** Fills the shape of the picture with the current text colour. */
  isTinted?: boolean
}

/**
 * Retries a picture that has failed to load: up to five times, at longer and longer intervals. Until it has loaded, the
 * picture is invisible.
 */
async function retryLoading({ currentTarget: image }: SyntheticEvent<HTMLImageElement>) {
  if (image.dataset.isLost) return // an earlier error has started the retries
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
  image.style.webkitMask = '' // the mask uses the same file, so it must load again, too
  void image.offsetWidth
  image.style.webkitMask = webkitMask
}

/** Pictures that have loaded since the start. */
const loaded = new Set<AssetImage>()

/**
 * Picture that ships with the application. Pass `alt` if the picture carries information, but not if it is only
 * decoration.
 */
export function AssetGenImage({ src, matchTextDirection, isTinted, className = '', style, ...rest }: Props) {
  // The data of a new page comes first: its views request it right after they have rendered, so a new picture is
  // requested a moment later. It doesn't stay lazy until it is in view: on a page that slides in, one picture after the
  // other would appear. In the Android package, pictures need no network.
  const [loading, setLoading] = useState<'eager' | 'lazy'>(isNative || loaded.has(src) ? 'eager' : 'lazy')
  useLayoutEffect(() => {
    if (loading === 'lazy') setTimeout(() => setLoading('eager'))
  }, [])
  return (
    <img
      alt=""
      draggable={false}
      onError={retryLoading}
      onLoad={({ currentTarget: { dataset } }) => {
        delete dataset.isLost
        loaded.add(src)
      }}
      loading={loading}
      {...rest}
      src={src}
      // To tint a picture, the image itself is moved out of its box, and a mask cuts its shape out of the background.
      className={`data-is-lost:invisible ${className} ${matchTextDirection ? 'rtl:-scale-x-100' : ''} ${isTinted ? 'bg-current object-[-100vw_0]' : ''}`}
      crossOrigin={isTinted ? 'anonymous' : undefined} // masks load in this mode, so both use one request
      style={isTinted ? { ...style, WebkitMask: `${assetUrl(src)} center / 100% 100%` } : style}
    />
  )
}

/** Returns the CSS `url(…)` of a picture that ships with the application. */
export const assetUrl = (src: AssetImage): string => `url(${src})`

/**
 * Loads and decodes a picture while the browser is idle, before a view needs it. The picture stays in memory as long as
 * the returned element is referenced.
 */
export function preloadAsset(src: AssetImage): HTMLImageElement {
  const image = new Image()
  const load = async () => {
    image.src = src
    await image.decode()
    loaded.add(src)
  }
  whenIdle()
    .then(load)
    .catch(() => {}) // the view loads it again
  return image
}
