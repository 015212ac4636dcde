import { isAnimated } from './is_animated'

/** In pixels. */
interface Place {
  readonly width: number
  readonly height: number
}

/** Draws a picture as small as a place allows: no narrower than that, and no lower. */
export async function drawToFit(file: Blob, { width, height }: Place, type = 'image/jpeg'): Promise<Blob> {
  const picture = await createImageBitmap(file)
  const zoom = Math.min(1, Math.max(width / picture.width, height / picture.height))
  const canvas = new OffscreenCanvas(Math.round(picture.width * zoom), Math.round(picture.height * zoom))
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  return canvas.convertToBlob({ type, quality: 0.9 })
}

/** Not worth the work. */
const SMALL = 300_000
const kinds = ['image/jpeg', 'image/png', 'image/webp']

/** The same for a photo, which keeps its kind and name. All other files stay as they are. */
export async function fitPhoto<F extends Blob>(file: F, place: Place): Promise<F> {
  if (file.size < SMALL || !kinds.includes(file.type) || (await isAnimated(file))) return file
  const drawn = await drawToFit(file, place, file.type).catch(() => file)
  if (drawn.size >= file.size || drawn.type !== file.type) return file // Safari writes no WebP
  return new File([drawn], 'name' in file ? `${file.name}` : '', { type: file.type }) as Blob as F
}
