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
  /**
   * Width and height, in units of 1/375 of the screen's width. If no size is given, the picture fills its parent. If
   * only `height` is given, the width follows from the picture.
   */
  size?: number | undefined
  width?: number | undefined
  height?: number | undefined
  fit?: 'cover' | 'contain'
  /** Shown while the picture loads. */
  placeholder?: AssetImage | null
  /** BlurHash of the picture. Its blurred form is shown while the picture loads. */
  blurHash?: string | null | undefined
  /** Shown if there is no address or the picture can't be loaded. If null, nothing is rendered in these cases. */
  error?: AssetImage | null
  className?: string
  alt?: string
  /** Loads the picture at once. By default, it loads when it comes near the screen. */
  loading?: 'eager'
  /**
   * Called with true when the picture has loaded, and with false if that has failed. A failed picture may still load
   * later.
   */
  onEnd?: (isThere: boolean) => void
}

/** BlurHash for pictures that have none of their own. It is shown while they load. */
export const BLUR = 'K2RMe@%M00?cayWB00ay~p'

/**
 * Addresses that have loaded before. Their pictures load eagerly and appear without a fade, since they are in the
 * cache.
 */
const shown = new Set<string>()

/** Width to request if the size on the screen is unknown, in pixels. Photos are stored in this width. */
const PHOTO_WIDTH = 1080

/**
 * Returns the address of a scaled copy if the picture is in our storage, otherwise the same address. `longest` is the
 * longer side in units of 1/375 of the screen's width, or 0 if it is unknown.
 */
const resizedUrl = (url: string, longest: number) =>
  VomoImageUtils.ossImageProcess(url, longest ? Math.max(longest, 80) * devicePixelRatio : PHOTO_WIDTH)

const ping = async (host: string) => (await import('#/utils/logger/ping_utils')).VomoPingUtils.pingWithHost(host)

/**
 * Preloads a picture. `size` must be the same as in the view that will show it, since each size has its own address.
 */
export async function fetchPicture(src: string, size: number): Promise<void> {
  const address = resizedUrl(src.trim(), size)
  if (await canLoad(address)) shown.add(address)
}

const canLoad = (address: string) =>
  loadImage(address).then(
    () => true,
    () => false,
  )

/**
 * Shows a picture from the network, scaled to its size on the screen if it is in our storage. If it can't be loaded,
 * `error` is shown instead, and the picture is retried in the background.
 */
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
  const address = url ? resizedUrl(url, longest) : ''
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
    void retryWhileVisible(box.current, gone.signal, () => canLoad(resizedUrl(failed, longest))).then(
      (isThere) => isThere && setFailed(undefined),
    )
    return () => gone.abort()
  }, [failed, longest])
  if (isMissing && !error) return null
  // Without a height, the browser may never count the picture as visible, and so never load it.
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

/** Picture from the network with a standard placeholder, which is shown while it loads and if it can't be loaded. */
export const NetworkImageWidget = (props: Props) => (
  <VomoNetworkImage
    placeholder="assets/images/header_placeholder.webp"
    error="assets/images/header_placeholder.webp"
    {...props}
  />
)

/**
 * Picture from the network, with the loading icon in its place if it can't be loaded. With `isShowLoading`, the icon is
 * also shown while the picture loads.
 */
export const VomoCustomLoaderNetworkImage = ({ isShowLoading, ...props }: Props & { isShowLoading?: boolean }) => (
  <VomoNetworkImage
    placeholder={isShowLoading ? 'assets/images/app_loading_icon.webp' : null}
    error="assets/images/app_loading_icon.webp"
    {...props}
  />
)
