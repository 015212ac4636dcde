import { MOST_PIXELS } from './picture_size'

/** Of all pictures of one film. */
const MOST_OF_FILM = 8 * MOST_PIXELS

// The size of a picture stands at its beginning.

function pixelsOfWebP(view: DataView): number {
  const kind = view.getUint8(15)
  const sides = view.getUint32(21, true)
  if (kind === 0x4c) return ((sides & 0x3fff) + 1) * (((sides >>> 14) & 0x3fff) + 1) // "VP8L"
  if (kind === 0x20) return (view.getUint16(26, true) & 0x3fff) * (view.getUint16(28, true) & 0x3fff) // "VP8 "
  return ((view.getUint32(24, true) & 0xffffff) + 1) * ((view.getUint32(26, true) >>> 8) + 1)
}

function pixelsOfJpeg(view: DataView): number {
  for (let at = 2; view.getUint8(at) === 0xff; at += 2 + view.getUint16(at + 2)) {
    const kind = view.getUint8(at + 1)
    const isFrame = kind >= 0xc0 && kind < 0xd0 && ![0xc4, 0xc8, 0xcc].includes(kind)
    if (isFrame) return view.getUint16(at + 5) * view.getUint16(at + 7)
  }
  return Number.POSITIVE_INFINITY
}

/** Endless for what isn't a PNG, a WebP or a JPEG. */
function pixelsOf(bytes: Uint8Array): number {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  try {
    if (view.getUint32(0) === PNG) return view.getUint32(16) * view.getUint32(20)
    if (view.getUint32(0) === RIFF) return pixelsOfWebP(view)
    if (view.getUint16(0) === JPEG) return pixelsOfJpeg(view)
  } catch {} // it ends too early
  return Number.POSITIVE_INFINITY
}
const [PNG, RIFF, JPEG] = [0x89504e47, 0x52494646, 0xffd8]

/** Tells of one picture of a film after another whether it may be unpacked, too. */
export function pictureLimit(): (picture: Uint8Array) => boolean {
  let left = MOST_OF_FILM
  return (picture) => {
    const pixels = pixelsOf(picture)
    if (pixels > Math.min(MOST_PIXELS, left)) return false
    left -= pixels
    return true
  }
}
