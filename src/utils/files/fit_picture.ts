import { isAnimated } from './is_animated'
import { readPicture } from './picture_parts'
import { MOST_PIXELS } from './picture_size'
import { filmWithoutMetadata, pictureWithoutMetadata } from './without_metadata'

/** In pixels. */
interface Place {
  readonly width: number
  readonly height: number
}
const anywhere: Place = { width: Infinity, height: Infinity }

/** How much smaller a picture may be: no narrower and no lower than its place, but never above the limit on pictures. */
const zoomFor = ({ width, height }: Place, place: Place) =>
  Math.min(1, Math.max(place.width / width, place.height / height), Math.sqrt(MOST_PIXELS / (width * height)))

/** Draws a picture as small as a place allows. */
export async function drawToFit(file: Blob, place = anywhere, type = 'image/jpeg'): Promise<Blob> {
  // Without its type, a file is taken for what it is, and never for SVG.
  const picture = await createImageBitmap(file.slice())
  const zoom = zoomFor(picture, place)
  const canvas = new OffscreenCanvas(Math.floor(picture.width * zoom), Math.floor(picture.height * zoom))
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  return canvas.convertToBlob({ type, quality: 0.9 })
}

/** Not worth the work. */
const SMALL = 300_000

async function cleaned(file: Blob, place: Place): Promise<Blob> {
  if (file.type.startsWith('video/')) return filmWithoutMetadata(file)
  const bytes = new Uint8Array(await file.arrayBuffer())
  const picture = readPicture(bytes)
  if (!picture) return file.type.startsWith('image/') ? drawToFit(file, place) : file
  const plain = pictureWithoutMetadata(bytes)
  const type = `image/${picture.kind}`
  if (!plain || picture.width * picture.height > MOST_PIXELS) return drawToFit(file, place, type)
  if (file.size < SMALL || place === anywhere || (await isAnimated(file))) return plain
  const drawn = await drawToFit(file, place, type)
  return drawn.size < plain.size && drawn.type === type ? drawn : plain // Safari writes no WebP
}

/**
 * A picture or film as others may get it: without metadata, and a still picture no larger than its place needs. All other
 * files stay as they are. Fails for a picture that nobody could see.
 */
export async function forOthers(file: Blob, place = anywhere): Promise<File> {
  const content = await cleaned(file, place)
  return new File([content], 'name' in file ? `${file.name}` : '', { type: content.type })
}
