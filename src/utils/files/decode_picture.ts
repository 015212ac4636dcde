import { makeTaskQueue } from '#/utils/async_tasks'

/**
 * Appends the end marker of a JPEG to the file of a picture. Without it, some browsers can't draw a JPEG that is cut
 * off. Other formats ignore it. The result has no type, so that browsers never read it as an SVG. An SVG can use up any
 * amount of memory, whatever size it claims to have.
 */
export const withEndMarker = (file: Blob): Blob => new Blob([file, Uint8Array.of(0xff, 0xd9)])

const decodeQueue = makeTaskQueue()

/**
 * Decodes a picture, and returns the result of `use`. Only one picture is decoded at a time: a photo of 48 megapixels
 * takes 192 MB, and phones close an application that needs too much memory.
 */
export const withPicture = <T>(file: Blob, use: (picture: ImageBitmap) => T): Promise<T> =>
  decodeQueue(async () => {
    const picture = await createImageBitmap(withEndMarker(file))
    try {
      return use(picture)
    } finally {
      picture.close()
    }
  })
