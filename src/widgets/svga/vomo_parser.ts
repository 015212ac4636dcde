// An SVGA 2 file is a zlib stream of one Protocol Buffers message. It contains pictures by key, and sprites from the
// bottom to the top. For each frame of the movie, a sprite says how its picture is shown and which shapes are drawn
// over it.
import { Unzlib } from 'fflate'
import { LARGEST_FILM } from '#/utils/files/vomo_animation_type_detector'

export interface Movie<Picture = ImageBitmap> {
  width: number
  height: number
  /** Frames per second. */
  rate: number
  frameCount: number
  sprites: Sprite[]
  pictures: Map<string, Picture>
  /** Clip paths that the frames of the sprites refer to by index. */
  clips: Path[]
  /** Lists of shapes that the frames of the sprites refer to by index. Many frames use the same list. */
  shapes: Shape[][]
}

interface Sprite {
  key: string
  /**
   * For each frame, `frameSize` numbers: opacity, width, height, six of the matrix, an index in `clips` and one in
   * `shapes`. The index is -1 if the frame has none.
   */
  frames: Float32Array<ArrayBuffer>
}
export const frameSize = 11

export type Matrix = [a: number, b: number, c: number, d: number, x: number, y: number]
interface Path {
  path: string
}
export type Outline =
  | Path
  | { x: number; y: number; radiusX: number; radiusY: number }
  | { x: number; y: number; width: number; height: number; corner: number }
export interface Shape {
  outline: Outline
  matrix?: Matrix
  fill?: string
  stroke?: {
    color: string
    width: number
    cap: CanvasLineCap
    join: CanvasLineJoin
    miterLimit: number
    dash: number[]
    dashOffset: number
  }
}

/** Reads the fields of a Protocol Buffers message, and of the messages inside it. */
class Reader {
  #at = 0
  #type = 0
  #view: DataView

  constructor(readonly bytes: Uint8Array) {
    this.#view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  }

  /**
   * Calls `read` with the number of each field in the message at the current position. `read` may read the field's
   * value; otherwise, it is skipped.
   */
  fields(read: (tag: number) => void, end = this.#end()) {
    while (this.#at < end) {
      const key = this.int()
      const start = this.#at
      this.#type = key & 7
      read(key >>> 3)
      if (this.#at === start) this.#skip()
    }
    if (this.#at !== end) throw new RangeError('The last field is longer than its message')
  }

  int(): number {
    let value = 0
    for (let shift = 0; shift < 70; shift += 7) {
      const byte = this.#view.getUint8(this.#at++)
      if (shift < 32) value |= (byte & 127) << shift
      if (byte < 128) return value
    }
    throw new RangeError('A varint has more than 10 bytes')
  }
  float(): number {
    return this.#view.getFloat32((this.#at += 4) - 4, true)
  }
  blob(): Uint8Array<ArrayBuffer> {
    const end = this.#end()
    const start = this.#at
    this.#at = end
    return this.bytes.slice(start, end)
  }
  text(): string {
    return new TextDecoder().decode(this.blob())
  }
  /** Reads a message whose fields are numbers. Returns the fields 1 to `count`, with 0 for missing ones. */
  floats(count: number): number[] {
    const values = Array<number>(count).fill(0)
    this.fields((tag) => {
      if (tag <= count) values[tag - 1] = this.float()
    })
    return values
  }

  #end() {
    const length = this.int()
    const end = this.#at + length
    if (length < 0 || end > this.bytes.length) throw new RangeError('A message is longer than the file')
    return end
  }
  #skip() {
    if (this.#type === 0) this.int()
    else if (this.#type === 1) this.#at += 8
    else if (this.#type === 2) this.#at = this.#end()
    else if (this.#type === 5) this.#at += 4
    else throw new TypeError('A field has an unknown wire type')
  }
}

const KEEP = 3
const caps = ['butt', 'round', 'square'] as const
const joins = ['miter', 'round', 'bevel'] as const

function readColor(reader: Reader): string {
  const [r, g, b, a] = reader.floats(4) as [number, number, number, number]
  return `rgb(${r * 255} ${g * 255} ${b * 255} / ${a})`
}

function readStyle(reader: Reader, shape: Shape) {
  const stroke = { color: 'transparent', width: 0, cap: 0, join: 0, miterLimit: 0 }
  const dash = [0, 0, 0] as [number, number, number]
  reader.fields((tag) => {
    if (tag === 1) shape.fill = readColor(reader)
    else if (tag === 2) stroke.color = readColor(reader)
    else if (tag === 3) stroke.width = reader.float()
    else if (tag === 4) stroke.cap = reader.int()
    else if (tag === 5) stroke.join = reader.int()
    else if (tag === 6) stroke.miterLimit = reader.float()
    else if (tag >= 7 && tag <= 9) dash[tag - 7] = reader.float()
  })
  const [drawn, left, dashOffset] = dash
  if (stroke.width > 0)
    shape.stroke = {
      ...stroke,
      cap: caps[stroke.cap] ?? 'butt',
      join: joins[stroke.join] ?? 'miter',
      // A canvas ignores a miter limit of 0.
      miterLimit: Math.max(1, stroke.miterLimit),
      dash: drawn > 0 || left > 0 ? [Math.max(drawn, 1), Math.max(left, 0.1)] : [],
      dashOffset,
    }
}

function readShape(reader: Reader): Shape | typeof KEEP {
  const shape: Shape = { outline: { path: '' } }
  let type = 0
  reader.fields((tag) => {
    if (tag === 1) type = reader.int()
    else if (tag === 2) reader.fields((tag) => tag === 1 && (shape.outline = { path: reader.text() }))
    else if (tag === 3) {
      const [x, y, width, height, corner] = reader.floats(5) as [number, number, number, number, number]
      shape.outline = { x, y, width, height, corner }
    } else if (tag === 4) {
      const [x, y, radiusX, radiusY] = reader.floats(4) as [number, number, number, number]
      shape.outline = { x, y, radiusX, radiusY }
    } else if (tag === 10) readStyle(reader, shape)
    else if (tag === 11) shape.matrix = reader.floats(6) as Matrix
  })
  return type === KEEP ? KEEP : shape
}

/**
 * Estimated memory that each part of a movie takes once it has been read, in bytes. In the file, a part may take only
 * two bytes, so a small file could need very much memory.
 */
const memory = { picture: 200, sprite: 200, frame: 90, shape: 400 }
type Take = (part: keyof typeof memory) => void

function memoryLimit(): Take {
  let left = LARGEST_FILM
  return (part) => {
    left -= memory[part]
    if (left < 0) throw new RangeError('The movie has too many parts')
  }
}

/** Greatest number of pictures and shapes in one frame. A dashed line counts as 100, since it takes long to draw. */
const MOST_DRAWN = 2000
const DASHED = 100

function mostDrawn({ sprites, shapes }: Movie<unknown>): number {
  const lists = shapes.map((list) => list.reduce((sum, { stroke }) => sum + (stroke?.dash.length ? DASHED : 1), 0))
  const drawn: number[] = []
  for (const { frames } of sprites)
    for (let frame = 0, at = 0; at < frames.length; frame++, at += frameSize)
      if (frames[at]! > 0) drawn[frame] = (drawn[frame] ?? 0) + 1 + (lists[frames[at + frameSize - 1]!] ?? 0)
  return drawn.reduce((a, b) => Math.max(a, b), 0)
}

function readSprite(reader: Reader, movie: Movie<unknown>, places: Map<string, number>, take: Take): Sprite {
  let key = ''
  const frames: number[] = []
  /**
   * Index of the sprite's latest list of shapes. A frame can say that it keeps the shapes of the one before; it then
   * gets this index.
   */
  let kept = -1

  take('sprite')
  const readFrame = () => {
    take('frame')
    let opacity = 1
    let [width, height] = [0, 0]
    let matrix = [1, 0, 0, 1, 0, 0]
    let clip = -1
    const shapes: (Shape | typeof KEEP)[] = []
    reader.fields((tag) => {
      if (tag === 1) opacity = Math.min(1, reader.float())
      else if (tag === 2) [, , width = 0, height = 0] = reader.floats(4)
      else if (tag === 3) matrix = reader.floats(6)
      else if (tag === 4) clip = placeOf(reader.text())
      else if (tag === 5) {
        take('shape')
        shapes.push(readShape(reader))
      }
    })
    if (shapes.length > 0 && (shapes[0] !== KEEP || kept < 0))
      kept = movie.shapes.push(shapes.filter((shape) => shape !== KEEP)) - 1
    frames.push(opacity, width, height, ...matrix, clip, shapes.length > 0 ? kept : -1)
  }
  /**
   * Returns the index of a clip path in `movie.clips`, or -1 for an empty path. Equal paths are stored only once, since
   * most frames repeat one.
   */
  const placeOf = (path: string) => {
    if (path && !places.has(path)) places.set(path, movie.clips.push({ path }) - 1)
    return places.get(path) ?? -1
  }
  reader.fields((tag) => {
    if (tag === 1) key = reader.text()
    else if (tag === 2) readFrame()
  })
  return { key, frames: new Float32Array(frames) }
}

/** Decompresses a file piece by piece, and throws as soon as the result is too large. */
function decompress(file: Uint8Array): Uint8Array {
  const parts: Uint8Array[] = []
  let size = 0
  const unpacking = new Unzlib((part) => {
    size += part.length
    if (size > LARGEST_FILM) throw new RangeError('The movie is too large')
    parts.push(part)
  })
  const step = 2 ** 17
  for (let at = 0; at < file.length; at += step) unpacking.push(file.subarray(at, at + step), at + step >= file.length)
  const whole = new Uint8Array(size)
  let at = 0
  for (const part of parts) {
    whole.set(part, at)
    at += part.length
  }
  return whole
}

/** Reads an SVGA 2 file. Throws if it is damaged, of another kind, empty, or too large to play. */
export function parseSvga(file: Uint8Array): Movie<Uint8Array<ArrayBuffer>> {
  const reader = new Reader(decompress(file))
  const movie: Movie<Uint8Array<ArrayBuffer>> = {
    width: 0,
    height: 0,
    rate: 0,
    frameCount: 0,
    sprites: [],
    pictures: new Map(),
    clips: [],
    shapes: [],
  }
  const places = new Map<string, number>()
  const take = memoryLimit()
  reader.fields((tag) => {
    if (tag === 2)
      reader.fields((tag) => {
        if (tag === 1) movie.width = reader.float()
        else if (tag === 2) movie.height = reader.float()
        else if (tag === 3) movie.rate = reader.int()
        else if (tag === 4) movie.frameCount = reader.int()
      })
    else if (tag === 3) {
      take('picture')
      let key = ''
      reader.fields((tag) => {
        if (tag === 1) key = reader.text()
        else if (tag === 2) movie.pictures.set(key, reader.blob())
      })
    } else if (tag === 4) movie.sprites.push(readSprite(reader, movie, places, take))
  }, reader.bytes.length)
  // Sprites without a key aren't drawn.
  movie.sprites = movie.sprites.filter(({ key }) => key)
  if (mostDrawn(movie) > MOST_DRAWN) throw new RangeError('The movie draws too much at once')
  movie.rate ||= 20
  if (!(movie.width > 0 && movie.height > 0 && movie.frameCount > 0)) throw new RangeError('The movie is empty')
  return movie
}
