import { crc32 } from 'node:zlib'
import type { stage } from './page'

// In these files, each character is a byte.

export type Draw = (...drawing: Parameters<typeof stage.draw>) => Promise<string>

export const typeOf = (name: string): string => `image/${name.split('.')[1]?.replace('jpg', 'jpeg') ?? 'png'}`

const bigEndian = (value: number, size: number) =>
  Array.from({ length: size }, (_, i) => String.fromCharCode((value >>> (8 * (size - 1 - i))) & 255)).join('')
const littleEndian = (value: number) => [...bigEndian(value, 4)].reverse().join('')
const tiff = (orientation: number) =>
  `MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0${String.fromCharCode(orientation)}\0\0\0\0\0\0Berlin`
/** Adds the metadata of a camera to a JPEG. `length` is the size of their segment. */
export const withCameraData = (jpeg: string, orientation = 1, length = 99) =>
  `${jpeg.slice(0, 2)}\xff\xe1${bigEndian(length, 2)}${`Exif\0\0${tiff(orientation)}`.padEnd(length - 2, '\0')}${jpeg.slice(2)}`
function withChunk(png: string, name: string, content: string): string {
  const chunk = `${name}${content}`
  const head = 33 // the signature and the first chunk, which contains the size
  return `${png.slice(0, head)}${bigEndian(content.length, 4)}${chunk}${bigEndian(crc32(Buffer.from(chunk, 'latin1')), 4)}${png.slice(head)}`
}
/** Adds metadata to a WebP that already has a long header. */
function withExif(webp: string): string {
  const flags = String.fromCharCode(webp.charCodeAt(20) | 8)
  const chunks = `${webp.slice(12, 20)}${flags}${webp.slice(21)}EXIF${littleEndian(tiff(1).length)}${tiff(1)}`
  return `RIFF${littleEndian(chunks.length + 4)}WEBP${chunks}`
}
const decoded = (text: string) => Buffer.from(text, 'base64').toString('latin1')

/**
 * Returns pictures as phones, cameras and other programs write them, by their file names. All must arrive as their
 * sender sees them.
 */
export const oddPictures = (draw: Draw): Record<string, () => string | Promise<string>> => ({
  ...Object.fromEntries(
    [1, 2, 3, 4, 5, 6, 7, 8].map((turn) => [
      `orientation ${turn}.jpg`,
      async () => withCameraData(await draw({}), turn),
    ]),
  ),
  'film behind the photo.jpg': async () => `${withCameraData(await draw({}))}\0\0\0\x18ftypmp42Berlin`,
  'broken off.jpg': async () => withCameraData(await draw({ width: 1600, isLarge: true }), 6).slice(0, -9999),
  'wide colours.jpg': async () => withCameraData(await draw({ colorSpace: 'display-p3' })),
  'wide colours.png': () => draw({ type: 'image/png', colorSpace: 'display-p3' }),
  'large.jpg': async () => withCameraData(await draw({ width: 1600, isLarge: true }), 8),
  'colours for printers.jpg': () =>
    decoded(
      '/9j/7gAOQWRvYmUAZAAAAAAA/9sAQwAQCwwODAoQDg0OEhEQExgoGhgWFhgxIyUdKDozPTw5Mzg3QEhcTkBEV0U3OFBtUVdfYmdoZz5NcXlwZHhcZWdj/8AAFAgAEAAQBEMRAE0RAFkRAEsRAP/EABYAAQEBAAAAAAAAAAAAAAAAAAgAB//EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAOBEMATQBZAEsAAD8A0Bn7P2gD+QCSH8gEQBAD+n//2Q==',
    ),
  'transparent.avif': () =>
    decoded(
      'AAAAHGZ0eXBhdmlmAAAAAG1pZjFhdmlmbWlhZgAAAXBtZXRhAAAAAAAAACFoZGxyAAAAAAAAAABwaWN0AAAAAAAAAAAAAAAAAAAAADRpbG9jAAAAAERAAAIAAQAAAAABlAABAAAAAAAAADEAAgAAAAABxQABAAAAAAAAABcAAAA4aWluZgAAAAAAAgAAABVpbmZlAgAAAAABAABhdjAxAAAAABVpbmZlAgAAAAACAABhdjAxAAAAAA5waXRtAAAAAAABAAAAr2lwcnAAAACKaXBjbwAAAAxhdjFDgSACAAAAABRpc3BlAAAAAAAAABAAAAAQAAAAEHBpeGkAAAAAAwgICAAAAAxhdjFDgQAcAAAAAA5waXhpAAAAAAEIAAAAOGF1eEMAAAAAdXJuOm1wZWc6bXBlZ0I6Y2ljcDpzeXN0ZW1zOmF1eGlsaWFyeTphbHBoYQAAAAAdaXBtYQAAAAAAAAACAAEDgQIDAAIEhAIFhgAAABppcmVmAAAAAAAAAA5hdXhsAAIAAQABAAAAUG1kYXQSAAoIOAz/20BDQaQyI0awmLk4AAUAAAT/xcV1/rJSHv4jQQPHPy0hl9mOcze4ycHYEgAKBRgM//lUMgxGYAAARDaL31aMvkA=',
    ),
  'converted photo.png': async () => withChunk(await draw({ type: 'image/png' }), 'eXIf', tiff(6)),
  'described.png': async () => withChunk(await draw({ type: 'image/png' }), 'tEXt', 'Place\0Berlin'),
  'described.webp': async () => withExif(await draw({ type: 'image/webp' })),
  'really a WebP.jpg': () => draw({ type: 'image/webp' }),
})
