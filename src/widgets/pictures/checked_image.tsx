import { type ComponentProps, useEffect, useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { isHuge } from '#/utils/files/picture_size'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props extends Omit<ComponentProps<'img'>, 'ref' | 'onLoad' | 'onError'> {
  src: string
  /** Shows the part of the picture that has already arrived, while the rest still loads. */
  isGradual?: boolean
  /** Shown instead if the picture can't be loaded or is too large. Without it, the place stays empty. */
  fallback?: AssetImage
  /** Called with true when the picture is shown, and with false if it can't be loaded or is too large. */
  onEnd?: (isThere: boolean, image: HTMLImageElement) => void
}

/** Makes a picture visible, unless it is too large. Returns true if it is visible now. */
function check(image: HTMLImageElement): boolean {
  const canShow = !isHuge(image)
  if (canShow) image.dataset.loaded = ''
  return canShow
}

/**
 * Makes a picture visible before its `load` event, unless it is too large: at once if it is in the cache, and with
 * `isGradual` as soon as its size is known. Returns a function that stops this.
 */
function checkEarly(image: HTMLImageElement, isGradual = false): () => void {
  const look = () => {
    if (!image.naturalWidth || (!isGradual && !image.complete)) return
    clearInterval(timer)
    check(image)
  }
  const timer = isGradual ? setInterval(look, 50) : undefined
  look()
  return () => clearInterval(timer)
}

/**
 * Shows a picture that doesn't ship with the application. It stays hidden until its size has been checked, since a
 * small file may unpack to gigabytes. Most views use `VomoNetworkImage`, which also scales pictures and retries.
 */
export function CheckedImage({ src, isGradual, fallback, onEnd, className = '', ...rest }: Props) {
  const [failed, setFailed] = useState<string>()
  const end = (isThere: boolean, image: HTMLImageElement) => {
    if (!isThere) setFailed(src)
    onEnd?.(isThere, image)
  }
  if (fallback && src === failed) return <AssetGenImage src={fallback} className={className} />
  return (
    <img
      alt=""
      draggable={false}
      {...rest}
      key={src}
      src={src}
      className={`opacity-0 data-loaded:opacity-100 ${className}`}
      ref={(image) => (image ? checkEarly(image, isGradual) : undefined)}
      onLoad={({ currentTarget }) => end(check(currentTarget), currentTarget)}
      onError={({ currentTarget }) => end(false, currentTarget)}
    />
  )
}

/**
 * Loads a picture that doesn't ship with the application, for code that draws it. Rejects if that fails or the picture
 * is too large.
 */
export async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { alt: '' })
  await new Promise((resolve, reject) => Object.assign(image, { onload: resolve, onerror: reject, src: address }))
  if (isHuge(image)) throw new RangeError('The picture is too large')
  return image
}

const checked = new Set<string>()

/**
 * Returns the CSS `url(…)` of a picture that doesn't ship with the application. Returns undefined until the picture has
 * loaded, and also if it can't be loaded or is too large.
 */
export function useCheckedUrl(address: string | null | undefined): string | undefined {
  const [, setLast] = useState<string>()
  useEffect(() => {
    if (!address || checked.has(address)) return
    loadImage(address).then(
      () => {
        checked.add(address)
        setLast(address)
      },
      () => {},
    )
  }, [address])
  return address && checked.has(address) ? `url(${JSON.stringify(address)})` : undefined
}
