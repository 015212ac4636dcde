// Worker that reads all SVGA files and draws their frames, so that they don't block the page.

import { pictureLimit } from '#/utils/files/picture_limit'
import { drawFrame, type Pictures } from './draw_frame'
import type { Size } from './play_effect'
import { frameSize, type Movie, parseSvga } from './vomo_parser'

/**
 * Message to the worker that opens an SVGA animation. It comes with a port, on which the worker replies with a
 * `FilmInfo`. After that, send a `Stage` to the port, and then the number of each frame to draw.
 */
export interface Opening {
  file: Blob
  /** Id of the file. If several views show the same file, they share its data. */
  id: number
  /** Keys of the sprites for which the application has a picture or a text. */
  keys: readonly string[]
}
export interface FilmInfo extends Size {
  rate: number
  frameCount: number
  places: ReadonlyMap<string, Size>
}
export interface Stage {
  canvas: OffscreenCanvas
  /** Pictures from the application, by the key of the sprite. They replace the pictures of the file. */
  pictures: ReadonlyMap<string, ImageBitmap>
  /**
   * Texts from the application, drawn as pictures, by the key of the sprite. They are drawn over the sprite's picture.
   */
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

/** Files that are shown now, by id. If several views show the same file, it is read only once. */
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

/** Returns the size of a sprite in the first frame that shows it, or undefined if none does. */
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
    port!.postMessage({ width, height, rate, frameCount, places } satisfies FilmInfo)
  } catch (error) {
    returnMovie(opening)
    port!.postMessage({ error })
  }
})
postMessage('started')
