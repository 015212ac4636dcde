import type { ImMessage, PictureSize } from './im_sdk'

export async function sizeOf(file: File): Promise<PictureSize> {
  try {
    const picture = await createImageBitmap(file)
    const { width, height } = picture
    picture.close()
    return { width, height }
  } catch {
    return {}
  }
}

/** The file behind an address that `URL.createObjectURL` has given. */
export async function fileAt(address: string): Promise<File> {
  const picture = await (await fetch(address)).blob()
  return new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })
}

/** Where the picture of a message is that was chosen here. */
export const localAddress = ({ element }: ImMessage): string | undefined =>
  element.type === 'image' && element.original?.startsWith('blob:') ? element.original : undefined
