// Removes metadata from photos and videos before an upload. It contains where and when they were taken.

import { type Part, readPicture, textAt } from './picture_parts'

/**
 * Parts to keep, since they affect how the picture looks. Each pattern is compared with a part's name and first bytes.
 */
const needed = {
  jpeg: /^(?!e|fe)|^e0 JFIF|^e2 ICC_PROFILE|^ee Adobe/,
  png: /^([A-Z]|tRNS|gAMA|cHRM|sRGB|iCCP|cICP|mDCV|cLLI|sBIT|bKGD|pHYs|acTL|fcTL|fdAT)/,
  webp: /^(VP8|ALPH|ANIM|ANMF|ICCP)/,
  gif: /^(?!21)|^21 (\xf9|\xff.(NETSCAPE|ANIMEXTS|ICCRGBG1))/s,
}

const ORIENTATION = 0x112

/** Returns how to rotate a JPEG, from its metadata: 1 (not at all) to 8. Browsers rotate no other format. */
function orientationOf(bytes: Uint8Array, parts: readonly Part[]): number {
  const exif = parts.find(({ body }) => /^Exif\0\0(II|MM)/.test(textAt(bytes, body, 8)))
  if (!exif) return 1
  const view = new DataView(bytes.buffer, bytes.byteOffset + exif.body + 6, exif.end - exif.body - 6)
  const isLittle = view.getUint8(0) === 0x49
  const list = view.getUint32(4, isLittle)
  for (let entry = list + 2; entry < list + 2 + 12 * view.getUint16(list, isLittle); entry += 12)
    if (view.getUint16(entry, isLittle) === ORIENTATION) return view.getUint16(entry + 8, isLittle)
  return 1
}

/** Creates a metadata segment for a JPEG that contains only the orientation. */
const orientationSegment = (orientation: number) =>
  Uint8Array.from(
    `\xff\xe1\0\x22Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0${String.fromCharCode(orientation)}\0\0\0\0\0\0`,
    (letter) => letter.charCodeAt(0),
  )

/** Creates the header of a WebP file, which contains the new file size. */
function webpHead(parts: readonly Uint8Array[]) {
  const head = new Uint8Array(12)
  head.set([...'RIFF\0\0\0\0WEBP'].map((letter) => letter.charCodeAt(0)))
  new DataView(head.buffer).setUint32(
    4,
    parts.reduce((size, part) => size + part.length, 4),
    true,
  )
  return head
}

/**
 * Copies a picture without its metadata, except for the orientation. Pixels and animations stay the same. Returns
 * undefined if the file is damaged, or isn't a JPEG, PNG, WebP or GIF.
 */
export function pictureWithoutMetadata(bytes: Uint8Array<ArrayBuffer>): Blob | undefined {
  const picture = readPicture(bytes)
  if (!picture) return
  const { kind } = picture
  try {
    const parts = [...picture.parts()]
    const orientation = kind === 'jpeg' ? orientationOf(bytes, parts) : 1
    const kept = parts
      .filter(({ name, body }) => needed[kind].test(`${name} ${textAt(bytes, body, 12)}`))
      .map(({ name, start, end }) => {
        const part = bytes.slice(start, end)
        if (name === 'VP8X') part[8]! &= ~0b1100 // clears the flags for metadata
        return part
      })
    const head = kind === 'webp' ? webpHead(kept) : bytes.slice(0, parts[0]!.start)
    const turn = orientation === 1 ? [] : [orientationSegment(orientation)]
    return new Blob([head, ...turn, ...kept], { type: `image/${kind}` })
  } catch {}
}

/** Matches the names of MP4 and MOV boxes that contain metadata. */
const metadataBoxes = /^(udta|meta|uuid)$/
/** Matches the names of MP4 and MOV boxes that contain other boxes. */
const outerBoxes = /^(moov|trak|mdia)$/
/** Matches the names of MP4 and MOV boxes that begin with the times of creation and of the last change. */
const datedBoxes = /^(mv|tk|md)hd$/

function clearBoxes(boxes: ArrayBuffer, start = 0, end = boxes.byteLength): void {
  const view = new DataView(boxes)
  for (let at = start, size = 0; at + 8 <= end; at += size) {
    size = view.getUint32(at)
    if (size < 8 || at + size > end) return
    const name = textAt(new Uint8Array(boxes), at + 4, 4)
    const body = new Uint8Array(boxes, at + 8, size - 8)
    if (outerBoxes.test(name)) clearBoxes(boxes, at + 8, at + size)
    if (datedBoxes.test(name)) body.fill(0, 4, body[0] ? 20 : 12)
    if (!metadataBoxes.test(name)) continue
    view.setUint32(at + 4, FREE)
    body.fill(0)
  }
}
/** The box name "free" as a number. Players skip boxes with this name. */
const FREE = 0x66726565

/**
 * Copies a video, with zeros in place of its metadata. The metadata can't be cut out, since the file refers to its own
 * parts by their offsets.
 */
export async function videoWithoutMetadata(film: Blob): Promise<Blob> {
  const parts: BlobPart[] = []
  let at = 0
  while (at + 16 <= film.size) {
    const head = await film.slice(at, at + 16).arrayBuffer()
    const view = new DataView(head)
    const size = view.getUint32(0) === 1 ? Number(view.getBigUint64(8)) : view.getUint32(0)
    const box = film.slice(at, size < 8 ? film.size : at + size) // the last box may have no size
    at += box.size
    if (!/^(moov|udta|meta|uuid)$/.test(textAt(new Uint8Array(head), 4, 4))) parts.push(box)
    else {
      const boxes = await box.arrayBuffer()
      clearBoxes(boxes)
      parts.push(boxes)
    }
  }
  return new Blob([...parts, film.slice(at)], { type: film.type })
}
