import { withPicture } from './decode_picture'
import { isAnimated } from './is_animated'
import { readPicture } from './picture_parts'
import { MOST_PIXELS } from './picture_size'
import { pictureWithoutMetadata, videoWithoutMetadata } from './without_metadata'

/** The size at which a picture will be shown, in pixels. */
interface Place {
  readonly width: number
  readonly height: number
}
const anywhere: Place = { width: Infinity, height: Infinity }

/**
 * Returns the factor that scales a picture down until it just covers `place` and has at most `MOST_PIXELS`. It is never
 * above 1.
 */
const zoomFor = ({ width, height }: Place, place: Place) =>
  Math.min(1, Math.max(place.width / width, place.height / height), Math.sqrt(MOST_PIXELS / (width * height)))

/**
 * Draws a picture, scaled down until it just covers `place`. Of an animation, only the first frame is drawn. Rejects if
 * the browser can't read the picture, such as an SVG.
 */
export const drawScaled = (file: Blob, place: Place): Promise<OffscreenCanvas> =>
  withPicture(file, (picture) => {
    const zoom = zoomFor(picture, place)
    const canvas = new OffscreenCanvas(Math.floor(picture.width * zoom), Math.floor(picture.height * zoom))
    const context = canvas.getContext('2d')!
    context.imageSmoothingQuality = 'high'
    context.drawImage(picture, 0, 0, canvas.width, canvas.height)
    return canvas
  })

/** Returns the format in which to store a drawing: JPEG, or WebP if a part of it is transparent. */
export function formatOf(drawing: OffscreenCanvas): string {
  const side = 64
  const context = new OffscreenCanvas(side, side).getContext('2d')!
  context.drawImage(drawing, 0, 0, side, side)
  const { data } = context.getImageData(0, 0, side, side)
  const isTransparent = data.some((value, i) => i % 4 === 3 && value < 250) // Safari rounds 255 to 254
  return isTransparent ? 'image/webp' : 'image/jpeg'
}

/**
 * Draws a picture as `drawScaled` does, and converts it to the format `type`. Without `type`, it becomes a JPEG, or a
 * WebP if it is transparent.
 */
export async function drawToFit(file: Blob, place = anywhere, type?: string): Promise<Blob> {
  const canvas = await drawScaled(file, place)
  return canvas.convertToBlob({ type: type ?? formatOf(canvas), quality: 0.9 })
}

/** Pictures with fewer bytes than this aren't scaled down, unless they have more than `MOST_PIXELS`. */
const SMALL = 300_000

async function cleaned(file: Blob, place: Place): Promise<Blob> {
  if (file.type.startsWith('video/')) return videoWithoutMetadata(file)
  const bytes = new Uint8Array(await file.arrayBuffer())
  const picture = readPicture(bytes)
  if (!picture) return file.type.startsWith('image/') ? drawToFit(file, place) : file
  const type = `image/${picture.kind}`
  const plain = picture.width * picture.height > MOST_PIXELS ? undefined : pictureWithoutMetadata(bytes)
  if (!plain) return drawToFit(file, place, type)
  if (file.size < SMALL || place === anywhere || (await isAnimated(file))) return plain
  const drawn = await drawToFit(file, place, type).catch(() => plain) // browsers show damaged files that they can't draw
  return drawn.size < plain.size && drawn.type === type ? drawn : plain // Safari can't write WebP
}

/**
 * Removes the metadata of a picture or video, and scales large still pictures down until they just cover `place`.
 * Pictures other than JPEG, PNG, WebP and GIF become JPEG or WebP; this rejects if the browser can't read them. Other
 * files stay the same.
 */
export async function prepareForUpload(file: Blob, place = anywhere): Promise<File> {
  const content = await cleaned(file, place)
  return new File([content], 'name' in file ? `${file.name}` : '', { type: content.type })
}
