// Reads the structure of picture files without decoding the pictures. JPEG consists of segments, PNG and WebP of
// chunks, GIF of blocks.

type PictureKind = 'jpeg' | 'png' | 'webp' | 'gif'

export interface Part {
  /** The type of a chunk, or the first byte of a segment or block as hexadecimal digits. */
  readonly name: string
  readonly start: number
  /** The offset at which the content of the part begins. */
  readonly body: number
  readonly end: number
}

const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
export const textAt = (bytes: Uint8Array, at: number, length: number): string =>
  String.fromCharCode(...bytes.subarray(at, at + length))

const [SCAN, END] = ['da', 'd9']
const isRestart = (marker: number) => marker >= 0xd0 && marker < 0xd8

function endOfScan(bytes: Uint8Array, start: number): number {
  for (let at = bytes.indexOf(0xff, start); at >= 0; at = bytes.indexOf(0xff, at + 1)) {
    const marker = bytes[at + 1]!
    if (marker && marker !== 0xff && !isRestart(marker)) return at
  }
  return bytes.length
}

function* jpegParts(bytes: Uint8Array): Generator<Part> {
  for (let start = 2, end = 2; start < bytes.length; start = end) {
    let at = start + 1
    while (bytes[at] === 0xff) at++ // any marker may follow fill bytes
    const marker = bytes[at]
    if (bytes[start] !== 0xff || !marker) throw new SyntaxError('The JPEG has no marker at the start of a segment')
    const name = marker.toString(16)
    const body = at + 1
    const isBare = marker === 1 || isRestart(marker) || name === END
    end = isBare ? body : body + viewOf(bytes).getUint16(body)
    if (name === SCAN) end = endOfScan(bytes, end)
    yield { name, start, body: isBare ? body : body + 2, end }
    if (name === END) return
  }
}

function* pngParts(bytes: Uint8Array): Generator<Part> {
  for (let start = 8, end = 8, name = ''; start < bytes.length && name !== 'IEND'; start = end) {
    end = start + 12 + viewOf(bytes).getUint32(start)
    name = textAt(bytes, start + 4, 4)
    yield { name, start, body: start + 8, end }
  }
}

function* webpParts(bytes: Uint8Array): Generator<Part> {
  const view = viewOf(bytes)
  for (let start = 12, end = 12; start + 8 <= bytes.length; start = end) {
    end = start + 8 + 2 * Math.ceil(view.getUint32(start + 4, true) / 2)
    yield { name: textAt(bytes, start, 4), start, body: start + 8, end }
  }
}

/** Returns the length of a GIF's colour table in bytes, by the flags that describe it. */
const tableSize = (flags: number) => (flags & 0x80 ? 3 << ((flags & 7) + 1) : 0)

function* gifParts(bytes: Uint8Array): Generator<Part> {
  const headSizes: Readonly<Record<number, number>> = { 33: 2, 44: 11 }
  for (let start = 13 + tableSize(bytes[10]!), end = start; start < bytes.length; start = end) {
    const kind = bytes[start]!
    const headSize = headSizes[kind]
    if (kind === 0x3b || !kind)
      end = start + 1 // some programs write empty bytes between blocks
    else if (!headSize) throw new SyntaxError('The GIF has an unknown block')
    else {
      end = start + headSize + (kind === 0x2c ? tableSize(bytes[start + 9]!) : 0)
      while (bytes[end]) end += 1 + bytes[end]!
      end++
    }
    yield { name: kind.toString(16), start, body: start + 1, end }
    if (kind === 0x3b) return
  }
}

interface Format {
  readonly kind: PictureKind
  readonly start: RegExp
  readonly parts: (bytes: Uint8Array) => Iterable<Part>
  readonly size: (bytes: Uint8Array, view: DataView) => readonly [width: number, height: number]
}

const formats: readonly Format[] = [
  { kind: 'jpeg', start: /^\xff\xd8/, parts: jpegParts, size: jpegSize },
  { kind: 'png', start: /^\x89PNG/, parts: pngParts, size: (_, view) => [view.getUint32(16), view.getUint32(20)] },
  { kind: 'webp', start: /^RIFF.{4}WEBP/s, parts: webpParts, size: webpSize },
  {
    kind: 'gif',
    start: /^GIF8[79]a/,
    parts: gifParts,
    size: (_, view) => [view.getUint16(6, true), view.getUint16(8, true)],
  },
]

function jpegSize(bytes: Uint8Array, view: DataView): readonly [number, number] {
  for (const { name, body } of jpegParts(bytes))
    if (/^c[^48c]$/.test(name)) return [view.getUint16(body + 3), view.getUint16(body + 1)]
  throw new RangeError('The JPEG has no size')
}

function webpSize(bytes: Uint8Array, view: DataView): readonly [number, number] {
  const sides = view.getUint32(21, true)
  const name = textAt(bytes, 12, 4)
  if (name === 'VP8L') return [(sides & 0x3fff) + 1, ((sides >>> 14) & 0x3fff) + 1]
  if (name === 'VP8 ') return [view.getUint16(26, true) & 0x3fff, view.getUint16(28, true) & 0x3fff]
  return [(view.getUint32(24, true) & 0xffffff) + 1, (view.getUint32(26, true) >>> 8) + 1]
}

export interface PictureFile {
  readonly kind: PictureKind
  /** Width and height in pixels. They are Infinity if the file doesn't contain them. */
  readonly width: number
  readonly height: number
  /** Iterates over the parts after the file header. Throws when it reaches a damaged part. */
  readonly parts: () => Iterable<Part>
}

/** Reads the header of a JPEG, PNG, WebP or GIF, whatever the file's name says. Returns undefined for other files. */
export function readPicture(bytes: Uint8Array): PictureFile | undefined {
  const start = textAt(bytes, 0, 12)
  const format = formats.find((format) => format.start.test(start))
  if (!format) return
  const picture = { kind: format.kind, parts: () => format.parts(bytes) }
  try {
    const [width, height] = format.size(bytes, viewOf(bytes))
    return { ...picture, width, height }
  } catch {
    return { ...picture, width: Infinity, height: Infinity }
  }
}
