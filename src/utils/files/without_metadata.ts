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

/** Returns how to rotate a JPEG or PNG, from its metadata: 1 (not at all) to 8. Browsers rotate no other format. */
function orientationOf(bytes: Uint8Array, parts: readonly Part[]): number {
  const isExif = /^(e1 Exif\0\0|eXIf )(II|MM)/
  const exif = parts.find(({ name, body }) => isExif.test(`${name} ${textAt(bytes, body, 8)}`))
  if (!exif) return 1
  const start = exif.body + (exif.name === 'e1' ? 6 : 0)
  const view = new DataView(bytes.buffer, bytes.byteOffset + start, exif.end - start)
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
 * undefined if this can't be done: if the file is damaged, is a PNG to rotate, or isn't a JPEG, PNG, WebP or GIF.
 */
export function pictureWithoutMetadata(bytes: Uint8Array<ArrayBuffer>): Blob | undefined {
  const picture = readPicture(bytes)
  if (!picture) return
  const { kind } = picture
  try {
    const parts = [...picture.parts()]
    const orientation = kind === 'jpeg' || kind === 'png' ? orientationOf(bytes, parts) : 1
    if (kind === 'png' && orientation !== 1) return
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

interface Box {
  readonly name: string
  readonly start: number
  readonly end: number
}

/** Iterates over the MP4 or MOV boxes in another box. Stops at a damaged one. */
function* boxesIn(file: DataView, { start, end }: Omit<Box, 'name'>): Generator<Box> {
  for (let at = start + 8, size = 0; at + 8 <= end; at += size) {
    size = file.getUint32(at)
    if (size < 8 || at + size > end) return
    yield { name: textAt(new Uint8Array(file.buffer), at + 4, 4), start: at, end: at + size }
  }
}

/** Finds a box by its name, which follows the names of the boxes around it. */
function find(file: DataView, outer: Box, path: string): Box | undefined {
  const [name, ...inner] = path.split(' ')
  const box = [...boxesIn(file, outer)].find((box) => box.name === name)
  return box && inner.length ? find(file, box, inner.join(' ')) : box
}

/** Matches the names of boxes that players need, and that contain nothing else. */
const playedBoxes = /^(ftyp|styp|mdat|moof|sidx|mfra)$/
/** Matches the names of boxes that contain metadata, or refer to tracks of metadata. */
const metadataBoxes = /^(udta|meta|uuid|tref)$/
/** Matches the names of boxes that contain other boxes. */
const outerBoxes = /^(moov|trak|mdia)$/
/** Matches the names of boxes that begin with the times of creation and of the last change. */
const datedBoxes = /^(mv|tk|md)hd$/
/** The box name "free" as a number. Players skip boxes with this name. */
const FREE = 0x66726565

/**
 * The content of the copy, by offset. Each entry applies up to the next one: the bytes of an `ArrayBuffer`, the same
 * bytes as in the video (true), or zeros (false).
 */
type Plan = Map<number, ArrayBuffer | boolean>

/**
 * Adds the content of a track to the plan. Returns false if it is neither pictures nor sound: drones and action cameras
 * write their position for each second into a track of its own, often as subtitles.
 */
function planTrack(file: DataView, track: Box, plan: Plan): boolean {
  const handler = find(file, track, 'mdia hdlr')
  const isPlayed = !handler || /vide|soun/.test(textAt(new Uint8Array(file.buffer), handler.start + 16, 4))
  const short = find(file, track, 'mdia minf stbl stco')
  const { start, end } = short ?? find(file, track, 'mdia minf stbl co64') ?? { start: 0, end: 0 }
  for (let entry = start + 16; entry < end; entry += short ? 4 : 8) {
    const at = short ? file.getUint32(entry) : Number(file.getBigUint64(entry))
    plan.set(at, isPlayed || plan.get(at) === true) // an empty part of one track may lie at the start of another
  }
  return isPlayed
}

/** Puts zeros in place of the metadata in a box, and adds the content of its tracks to the plan. */
function clear(file: DataView, box: Box, plan: Plan): void {
  const { name, start, end } = box
  const body = new Uint8Array(file.buffer, start + 8, end - start - 8)
  if (datedBoxes.test(name)) body.fill(0, 4, body[0] ? 20 : 12)
  if (metadataBoxes.test(name) || (name === 'trak' && !planTrack(file, box, plan))) {
    file.setUint32(start + 4, FREE)
    body.fill(0)
  } else if (outerBoxes.test(name)) for (const inner of boxesIn(file, box)) clear(file, inner, plan)
}

/**
 * Copies a video, with zeros in place of its metadata. The metadata can't be cut out, since the file refers to its own
 * parts by their offsets. Files other than MP4 and MOV stay the same.
 */
export async function videoWithoutMetadata(film: Blob): Promise<Blob> {
  const plan: Plan = new Map()
  for (let at = 0, end = 0; at + 8 <= film.size; at = end) {
    const head = await film.slice(at, at + 16).arrayBuffer()
    const view = new DataView(head)
    const isLong = view.getUint32(0) === 1 && head.byteLength === 16
    const size = isLong ? Number(view.getBigUint64(8)) : view.getUint32(0)
    const name = textAt(new Uint8Array(head), 4, 4)
    if (!at && !/^(ftyp|moov|mdat|wide|free|skip)$/.test(name)) return film
    end = size < 8 ? film.size : Math.min(at + size, film.size) // the last box may have no size
    if (name === 'moov') {
      const box = await film.slice(at, end).arrayBuffer()
      clear(new DataView(box), { name, start: 0, end: end - at }, plan)
      plan.set(at, box)
    } else if (playedBoxes.test(name)) plan.set(at, true)
    else {
      const body = isLong ? 16 : 8
      view.setUint32(4, FREE)
      plan.set(at, head.slice(0, body)).set(at + body, false)
    }
  }
  const offsets = [...plan.keys()]
    .sort((a, b) => a - b)
    .filter((at, i, all) => plan.get(at) !== true || plan.get(all[i - 1]!) !== true) // merges up to 100,000 neighbours
  const parts = offsets.map((at, i) => {
    const part = film.slice(at, offsets[i + 1])
    const content = plan.get(at)
    return content === true ? part : content || new Uint8Array(part.size)
  })
  return new Blob(parts, { type: film.type })
}
