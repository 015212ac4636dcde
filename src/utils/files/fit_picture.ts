import { isAnimated } from './is_animated'
import { readPicture } from './picture_parts'
import { MOST_PIXELS } from './picture_size'
import { filmWithoutMetadata, pictureWithoutMetadata } from './without_metadata'

/** The size at which a picture will be shown, in pixels. */
interface Place {
  readonly width: number
  readonly height: number
}
const anywhere: Place = { width: Infinity, height: Infinity }

/** Returns the factor that scales a picture down until it just covers its place, within `MOST_PIXELS`. */
const zoomFor = ({ width, height }: Place, place: Place) =>
  Math.min(1, Math.max(place.width / width, place.height / height), Math.sqrt(MOST_PIXELS / (width * height)))

/** Redraws a picture, scaled down to its place. Rejects if the browser can't read the picture, such as an SVG. */
export async function drawToFit(file: Blob, place = anywhere, type = 'image/jpeg'): Promise<Blob> {
  const picture = await createImageBitmap(file)
  const zoom = zoomFor(picture, place)
  const canvas = new OffscreenCanvas(Math.floor(picture.width * zoom), Math.floor(picture.height * zoom))
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  return canvas.convertToBlob({ type, quality: 0.9 })
}

/** Pictures with fewer bytes than this aren't scaled down. */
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
  return drawn.size < plain.size && drawn.type === type ? drawn : plain // Safari can't write WebP
}

/**
 * Returns a picture or video without its metadata, and scales a still picture down to its place. Other files stay the
 * same. Rejects for pictures in other formats that the browser can't read, such as SVG.
 */
export async function prepareForUpload(file: Blob, place = anywhere): Promise<File> {
  const content = await cleaned(file, place)
  return new File([content], 'name' in file ? `${file.name}` : '', { type: content.type })
}
