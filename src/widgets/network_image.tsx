import { useEffect, useRef, useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { units } from '#/styles/units'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { Logger } from '#/utils/logger/logger'
import { retryWhileVisible } from '#/utils/watch_visibility'
import { AssetGenImage } from './asset_gen_image'
import { CheckedImage, loadImage } from './pictures/checked_image'

interface Props {
  src: string | null | undefined
  /** In units. A picture without any size fills its parent; one with a height alone is as wide as it likes. */
  size?: number | undefined
  width?: number | undefined
  height?: number | undefined
  fit?: 'cover' | 'contain'
  /** Shown while the picture loads. */
  placeholder?: AssetImage | null
  /** A blurred form of the picture, shown while it loads. */
  blurHash?: string | null | undefined
  /** Shown when there is no picture; null for nothing. */
  error?: AssetImage | null
  className?: string
  alt?: string
  /** Loads it before it is near the screen. */
  loading?: 'eager'
  /** The picture is there, or can't be had. */
  onEnd?: (isThere: boolean) => void
}

/** Stands for any picture whose own blurred form isn't known. */
export const BLUR = 'K2RMe@%M00?cayWB00ay~p'

/** Addresses that have loaded once. Their pictures are there at once again, without a fade, if they don't wait to be seen. */
const shown = new Set<string>()

/** In pixels, for places of an unknown size. Photos are stored in this width. */
const PHOTO_WIDTH = 1080

/** The address of a picture that is no larger than its place needs. A storage that draws it so gives no SVG. */
const fitting = (url: string, longest: number) =>
  VomoImageUtils.ossImageProcess(url, longest ? Math.max(longest, 80) * devicePixelRatio : PHOTO_WIDTH)

const ping = async (host: string) => (await import('#/utils/logger/ping_utils')).VomoPingUtils.pingWithHost(host)

/** Loads a picture before a view shows it in this size. */
export async function fetchPicture(src: string, size: number): Promise<void> {
  const address = fitting(src.trim(), size)
  if (await canLoad(address)) shown.add(address)
}

const canLoad = (address: string) =>
  loadImage(address).then(
    () => true,
    () => false,
  )

/** A picture from the network, no larger than its given size needs. */
export function VomoNetworkImage({
  src,
  size,
  width = size,
  height = size,
  fit = 'cover',
  placeholder,
  blurHash,
  error = 'assets/images/none_image.webp',
  className = width === undefined && height === undefined ? 'size-full' : '',
  alt = '',
  loading,
  onEnd,
}: Props) {
  const [failed, setFailed] = useState<string>()
  const box = useRef<HTMLSpanElement>(null)
  const url = src?.trim()
  const isMissing = !url || url === failed
  const longest = Math.max(width ?? 0, height ?? 0)
  const address = url ? fitting(url, longest) : ''
  const succeed = () => {
    shown.add(address)
    onEnd?.(true)
  }
  const fail = () => {
    Logger.network('image_load_failed', `VomoNetworkImage url=${Logger.truncate(url)}`)
    const host = /^https?:\/\/([^/?#]+)/i.exec(url ?? '')?.[1]
    if (host) void ping(host).catch(() => {})
    setFailed(url)
    onEnd?.(false)
  }
  useEffect(() => {
    if (!failed) return
    const gone = new AbortController()
    void retryWhileVisible(box.current, gone.signal, () => canLoad(fitting(failed, longest))).then(
      (isThere) => isThere && setFailed(undefined),
    )
    return () => gone.abort()
  }, [failed, longest])
  if (isMissing && !error) return null
  // Without any height, a browser may never see that it is in view.
  const fill = `min-h-1 ${width === undefined && height !== undefined ? 'h-full w-auto' : 'size-full'} ${fit === 'cover' ? 'object-cover' : 'object-contain'}`
  return (
    <span
      ref={box}
      className={`relative block shrink-0 overflow-clip ${className}`}
      style={{ width: units(width), height: units(height) }}
    >
      {isMissing ? (
        <AssetGenImage src={error!} alt={alt} className={fill} />
      ) : (
        <>
          <CheckedImage
            src={address}
            alt={alt}
            loading={loading ?? (shown.has(address) ? 'eager' : 'lazy')}
            data-loaded={shown.has(address) || undefined}
            // One without any height would never count as seen.
            className={`peer min-h-px transition-opacity duration-500 ease-in ${fill}`}
            onEnd={(isThere) => (isThere ? succeed() : fail())}
          />
          {(placeholder || blurHash) && (
            <span className="absolute inset-0 transition-opacity duration-1000 ease-out peer-data-loaded:opacity-0">
              {placeholder && <AssetGenImage src={placeholder} className="size-full object-cover" />}
              {blurHash && <BlurHash hash={blurHash} />}
            </span>
          )}
        </>
      )}
    </span>
  )
}

function BlurHash({ hash }: { hash: string }) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    import('blurhash')
      .then(({ decode }) => new ImageData(new Uint8ClampedArray(decode(hash, 32, 32)), 32))
      .then((picture) => canvas.current?.getContext('2d')?.putImageData(picture, 0, 0))
      .catch((error) => Logger.debug('image_load_failed', `blur hash ${hash}: ${error}`))
  }, [hash])
  return <canvas ref={canvas} width={32} height={32} className="size-full" />
}

/** With the application's mark until the picture is there. */
export const NetworkImageWidget = (props: Props) => (
  <VomoNetworkImage
    placeholder="assets/images/header_placeholder.webp"
    error="assets/images/header_placeholder.webp"
    {...props}
  />
)

/** A banner, a gift or an avatar: until it is there, its place stays empty or holds the loading icon. */
export const VomoCustomLoaderNetworkImage = ({ isShowLoading, ...props }: Props & { isShowLoading?: boolean }) => (
  <VomoNetworkImage
    placeholder={isShowLoading ? 'assets/images/app_loading_icon.webp' : null}
    error="assets/images/app_loading_icon.webp"
    {...props}
  />
)
