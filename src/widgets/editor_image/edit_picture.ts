import { withPicture } from '#/utils/files/decode_picture'
import { formatOf } from '#/utils/files/fit_picture'

interface Area {
  x: number
  y: number
  width: number
  height: number
}

/** Greatest width of the result, in pixels. A cropped picture is never shown wider than a phone. */
const WIDEST = 1080

/** Rotates a picture clockwise by quarter turns, and then crops it to an area of the rotated picture. */
export async function editPicture(file: File, { x, y, width, height }: Area, quarters: number): Promise<File> {
  const zoom = Math.min(1, WIDEST / width)
  const canvas = new OffscreenCanvas(Math.round(width * zoom), Math.round(height * zoom))
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  context.scale(zoom, zoom)
  await withPicture(file, (picture) => {
    const sizes = [picture.width, picture.height] as const
    const [turnedWidth, turnedHeight] = quarters % 2 ? sizes.toReversed() : sizes
    context.translate(turnedWidth! / 2 - x, turnedHeight! / 2 - y)
    context.rotate((quarters * Math.PI) / 2)
    context.drawImage(picture, -picture.width / 2, -picture.height / 2)
  })

  const wanted = ['image/png', 'image/webp'].includes(file.type) ? file.type : formatOf(canvas)
  const drawn = await canvas.convertToBlob({ type: wanted, quality: 0.95 })
  const ending = drawn.type.slice('image/'.length).replace('jpeg', 'jpg') // Safari writes PNG in place of WebP
  return new File([drawn], `${file.name.replace(/\.\w+$/, '')}.${ending}`, { type: drawn.type })
}
