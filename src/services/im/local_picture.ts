import { drawToFit, withPicture } from '#/utils/files/fit_picture'
import type { ImMessage, PictureSize } from './im_sdk'

export const sizeOf = (file: File): Promise<PictureSize> =>
  withPicture(file, ({ width, height }) => ({ width, height })).catch(() => ({}))

/**
 * Prepares a picture for the chat service, which reads the format from the file name. Adds a missing extension, and
 * converts formats other than JPEG, PNG, GIF, BMP and WebP if the browser can read them.
 */
export async function forSending(file: File): Promise<File> {
  if (/\.(jpe?g|png|gif|bmp|webp)$/i.test(file.name)) return file
  const isTaken = /^image\/(jpeg|png|gif|bmp|webp)$/.test(file.type)
  const whole = { width: Infinity, height: Infinity }
  const picture = isTaken ? file : await drawToFit(file, whole).catch(() => file)
  return new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })
}

/** Returns the file of an object URL. */
export async function fileAt(address: string): Promise<File> {
  const picture = await (await fetch(address)).blob()
  return new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })
}

/** Returns the object URL of a picture that was chosen on this phone and hasn't been sent yet, otherwise undefined. */
export const localAddress = ({ element }: ImMessage): string | undefined =>
  element.type === 'image' && element.original?.startsWith('blob:') ? element.original : undefined
