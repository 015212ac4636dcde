import { type ComponentProps, useEffect, useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { isHuge } from '#/utils/files/picture_size'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props extends Omit<ComponentProps<'img'>, 'ref' | 'onLoad' | 'onError'> {
  src: string
  /** Shows what has come of it so far. */
  isGradual?: boolean
  /** Shown in its place after a failure. */
  fallback?: AssetImage
  /** It can be seen, or it never will: it can't be had, or is too large. */
  onEnd?: (isThere: boolean, image: HTMLImageElement) => void
}

/** Lets a picture be seen unless it is too large. */
function check(image: HTMLImageElement): boolean {
  const canShow = !isHuge(image)
  if (canShow) image.dataset.loaded = ''
  return canShow
}

/** Calls `check` as soon as the size of a picture is known. */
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
 * Any picture that the application doesn't ship. Its file may be small and unpack to gigabytes, but a browser unpacks only
 * what can be seen, so it is hidden until its size is known. Most views use `VomoNetworkImage`, which does more.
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

/** Loads such a picture for code that draws or places it. Fails if it can't be had or is too large. */
export async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { alt: '' })
  await new Promise((resolve, reject) => Object.assign(image, { onload: resolve, onerror: reject, src: address }))
  if (isHuge(image)) throw new RangeError('The picture is too large')
  return image
}

const checked = new Set<string>()

/** Such a picture for a style: nothing until it is there. */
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
