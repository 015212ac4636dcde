import { costOfLottie, type LottieLayers } from './lottie_cost'
import { pictureLimit } from './picture_limit'

/** The largest size of an effect file after decompression, in bytes. */
export const LARGEST_FILM = 128 * 2 ** 20

/** Lottie animations with a higher `costOfLottie` aren't played. */
const MOST_POINTS = 40_000
/**
 * Keys that are removed from Lottie files. `sz` is the size of a text box: the player may never finish breaking lines
 * in it. `slots` would replace values after `costOfLottie` has checked them.
 */
const removedKeys = ['sz', 'slots']

interface Lottie extends LottieLayers {
  /** `p` is the file name of a picture, or its data URL if `e` is 1. */
  assets?: (NonNullable<LottieLayers['assets']>[number] & { p?: string; e?: number })[]
  fonts?: { list?: { fPath?: string }[] }
}
const lottieKeys = ['v', 'fr', 'ip', 'op', 'w', 'h', 'layers']

const dataUrl = (bytes: Uint8Array) =>
  `data:;base64,${btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))}`

async function unzipped(bytes: Uint8Array) {
  const { unzipSync } = await import('fflate')
  let left = LARGEST_FILM
  return unzipSync(bytes, { filter: ({ originalSize }) => (left -= originalSize) >= 0 })
}

function bytesOf(dataUrl: string): Uint8Array | undefined {
  const [, text] = /^data:[^,]*;base64,(.*)/s.exec(dataUrl) ?? []
  return text === undefined ? undefined : Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
}

/**
 * Reads a Lottie file: JSON, or a zip archive with JSON and pictures. Removes links to other hosts, from which the
 * player would load pictures and style sheets. Returns undefined for other files, and if drawing would cost too much.
 */
export async function readLottie(file: Blob): Promise<Lottie | undefined> {
  const start = await file.slice(0, 2).text()
  if (start !== 'PK' && !start.trim().startsWith('{')) return
  const bytes = new Uint8Array(await file.arrayBuffer())
  try {
    const files = Object.entries(start === 'PK' ? await unzipped(bytes) : { '.json': bytes })
    const animation = files
      .filter(([name]) => name.endsWith('.json'))
      .map(
        ([, text]): Lottie =>
          JSON.parse(new TextDecoder().decode(text), (name, value) => (removedKeys.includes(name) ? undefined : value)),
      )
      .find((json) => lottieKeys.every((key) => key in json))
    if (animation && costOfLottie(animation) > MOST_POINTS) return
    const mayUnpack = pictureLimit()
    for (const asset of animation?.assets ?? []) {
      if (!asset.p) continue
      const picture = files.find(([name]) => name.endsWith(asset.p!))?.[1] ?? bytesOf(asset.p)
      Object.assign(asset, { p: picture && mayUnpack(picture) ? dataUrl(picture) : 'data:,', e: 1, t: undefined })
    }
    for (const font of animation?.fonts?.list ?? []) font.fPath = ''
    return animation
  } catch {}
}

/**
 * Returns the type of an effect file: "svga", "pag", "vap" (any MP4), "lottie", the format of a picture, such as
 * "webp", or "unknown". A Lottie file that costs too much to draw is unknown, too.
 */
export async function getAnimationType(file: Blob): Promise<string> {
  const bytes = new Uint8Array(await file.slice(0, 12).arrayBuffer())
  const start = String.fromCharCode(...bytes)
  const [method, flags] = bytes
  if (start.startsWith('svga') || (method === 0x78 && (method * 256 + flags!) % 31 === 0)) return 'svga'
  if (start.startsWith('PAG')) return 'pag'
  // AVIF and HEIC pictures begin in the same way as an MP4.
  if (/^.{4}ftyp(?!avi|hei|mif)/s.test(start)) return 'vap'
  if (await readLottie(file)) return 'lottie'
  return /^image\/([^;]+)/.exec(file.type)?.[1] ?? 'unknown'
}
