import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { withEndMarker } from '#/utils/files/decode_picture'
import { wait } from '#/utils/wait'
import { loadImage } from '#/widgets/pictures/checked_image'
import type { Effect, Size } from './play_effect'
import { sharpSize } from './sharp_size'

export function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return Object.assign(document.createElement('canvas'), { width: Math.ceil(width), height: Math.ceil(height) })
}

export function sharpCanvas(film: Size, pixels: Size): HTMLCanvasElement {
  const { width, height } = sharpSize(film, pixels)
  return makeCanvas(width, height)
}

/** Loads a picture of an effect. Rejects if it is an SVG. */
export async function loadPicture(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(withEndMarker(file))
  try {
    const picture = await loadImage(address)
    await picture.decode()
    return picture
  } finally {
    URL.revokeObjectURL(address)
  }
}

/**
 * Longest wait for a picture that the application puts into an effect, in milliseconds. After that, the effect is
 * played without the picture, so that the next effects in the queue don't have to wait.
 */
const LONGEST_WAIT = 5000

/**
 * Draws the picture and the text that the application puts into a placeholder of an effect. Returns undefined if there
 * is neither.
 */
export async function fillPlace(
  { pictures, hasRoundPictures, texts }: Effect,
  name: string,
  { width, height, color = '#fff' }: Size & { color?: string },
): Promise<HTMLCanvasElement | undefined> {
  const text = texts?.[name]
  const address = pictures?.[name]
  const file = address && (await Promise.race([VomoResLoader.load(address), wait(LONGEST_WAIT)]))
  const picture = file && (await loadPicture(file).catch(() => undefined))
  if (!text && !picture) return
  const canvas = makeCanvas(width, height)
  const context = canvas.getContext('2d')!
  if (picture) {
    const scale = Math.max(width / picture.width, height / picture.height)
    const [wide, high] = [picture.width * scale, picture.height * scale]
    context.save()
    if (hasRoundPictures) context.roundRect(0, 0, width, height, width)
    if (hasRoundPictures) context.clip()
    context.drawImage(picture, (width - wide) / 2, (height - high) / 2, wide, high)
    context.restore()
  }
  if (text) {
    const font = (size: number) => `600 ${size}px ${getComputedStyle(document.body).fontFamily}`
    const tallest = 0.7 * height
    await document.fonts.load(font(tallest), text)
    context.font = font(tallest)
    context.font = font(Math.min(tallest, (tallest * width) / context.measureText(text).width))
    context.fillStyle = color
    context.textAlign = 'center'
    context.textBaseline = 'middle'
    context.fillText(text, width / 2, height / 2)
  }
  return canvas
}
