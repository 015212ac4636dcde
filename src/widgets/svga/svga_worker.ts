// Reads the files of all SVGA films and draws their frames, apart from the page, which goes on drawing meanwhile.

import { pictureLimit } from '#/utils/files/picture_limit'
import { drawFrame, type Pictures } from './draw_frame'
import type { Size } from './play_effect'
import { frameSize, type Movie, parseSvga } from './vomo_parser'

/** Each film has a port of its own. It is told of its movie, then gets its stage, then the frames to draw. */
export interface Opening {
  file: Blob
  /** The same for all films of a file. */
  id: number
  /** The keys that the film fills in. */
  keys: readonly string[]
}
export interface Playbill extends Size {
  rate: number
  frameCount: number
  places: ReadonlyMap<string, Size>
}
export interface Stage {
  canvas: OffscreenCanvas
  /** Drawn in the place of the file's own pictures. */
  pictures: ReadonlyMap<string, ImageBitmap>
  /** Drawn over them. */
  texts: ReadonlyMap<string, ImageBitmap>
}

async function read(file: Blob): Promise<Movie> {
  const movie = parseSvga(new Uint8Array(await file.arrayBuffer()))
  const pictures = new Map<string, ImageBitmap>()
  const mayUnpack = pictureLimit()
  const decode = async ([key, bytes]: [string, Uint8Array<ArrayBuffer>]) => {
    if (mayUnpack(bytes)) pictures.set(key, await createImageBitmap(new Blob([bytes])))
  }
  // A picture that can't be decoded is left out.
  await Promise.allSettled([...movie.pictures].map(decode))
  return { ...movie, pictures }
}

/** Read once for all who show the file at the same time. */
const movies = new Map<number, { movie: Promise<Movie>; users: number }>()

function borrowMovie({ id, file }: Opening): Promise<Movie> {
  const shared = movies.get(id) ?? { movie: read(file), users: 0 }
  movies.set(id, shared)
  shared.users++
  return shared.movie
}
function returnMovie({ id }: Opening) {
  const shared = movies.get(id)!
  if (--shared.users > 0) return
  movies.delete(id)
  shared.movie.then(
    ({ pictures }) => pictures.forEach((picture) => void picture.close()),
    () => {},
  )
}

/** The size at which a key is first seen. */
function sizeOf(key: string, { sprites }: Movie): Size | undefined {
  for (const { frames } of sprites.filter((sprite) => sprite.key === key))
    for (let at = 0; at < frames.length; at += frameSize)
      if (frames[at + 1]! > 0 && frames[at + 2]! > 0) return { width: frames[at + 1]!, height: frames[at + 2]! }
}

function drawOn({ canvas, pictures, texts }: Stage, movie: Movie): (frame: number) => void {
  const context = canvas.getContext('2d')!
  const drawn: Pictures = new Map(
    [...movie.pictures.keys(), ...pictures.keys(), ...texts.keys()].map((key) => [
      key,
      [pictures.get(key) ?? movie.pictures.get(key), texts.get(key)].filter((picture) => picture !== undefined),
    ]),
  )
  return (frame) => drawFrame(context, movie, frame, drawn)
}

addEventListener('message', async ({ data: opening, ports: [port] }: MessageEvent<Opening>) => {
  try {
    const movie = await borrowMovie(opening)
    const { width, height, rate, frameCount } = movie
    const places = new Map(
      opening.keys.flatMap((key) => {
        const size = sizeOf(key, movie)
        return size ? [[key, size] as const] : []
      }),
    )
    let draw = (_: number) => {}
    port!.onmessage = ({ data }: MessageEvent<Stage | number | undefined>) => {
      if (data === undefined) {
        returnMovie(opening)
        return port!.close()
      }
      try {
        if (typeof data === 'number') draw(data)
        else draw = drawOn(data, movie)
        port!.postMessage({})
      } catch (error) {
        port!.postMessage({ error })
      }
    }
    port!.postMessage({ width, height, rate, frameCount, places } satisfies Playbill)
  } catch (error) {
    returnMovie(opening)
    port!.postMessage({ error })
  }
})
postMessage('started')
