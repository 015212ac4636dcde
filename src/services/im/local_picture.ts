import { withPicture } from '#/utils/files/decode_picture'
import type { ImMessage, PictureSize } from './im_sdk'

export const sizeOf = (file: File): Promise<PictureSize> =>
  withPicture(file, ({ width, height }) => ({ width, height })).catch(() => ({}))

/** Names a picture after its format, because the chat service reads the format from the file name. */
export const withFileName = (picture: Blob): File =>
  new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })

/** Returns the file of an object URL. */
export const fileAt = async (address: string): Promise<File> => withFileName(await (await fetch(address)).blob())

/** Returns the object URL of a picture that was chosen on this phone and hasn't been sent yet, otherwise undefined. */
export const localAddress = ({ element }: ImMessage): string | undefined =>
  element.type === 'image' && element.original?.startsWith('blob:') ? element.original : undefined
