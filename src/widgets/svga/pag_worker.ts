// Worker that draws all PAG animations, so that they don't block the page.

import type { types } from 'libpag'
import { memoizeAsync } from '#/utils/async_tasks'
import { pictureLimit } from '#/utils/files/picture_limit'
import { clamp } from '#/utils/numbers'
import wasm from '../../../node_modules/libpag/lib/libpag.wasm?url'
import type { Size } from './play_effect'
import { sharpSize } from './sharp_size'

/**
 * Message to the worker that opens a PAG animation. It comes with a port, on which the worker replies with a
 * `FilmInfo`. After that, send a canvas to the port, and then the number of each frame to draw.
 */
export interface Opening {
  file: Blob
  loop: boolean
  /** Size of the animation on the screen, in physical pixels. */
  pixels: Size
}
export interface FilmInfo extends Size {
  duration: number
  rate: number
}

const isLost = ({ globalCanvas: { canvas } }: types.PAG) =>
  Boolean((canvas?.getContext('webgl') as WebGLRenderingContext | undefined)?.isContextLost())

/**
 * Loads the PAG library. It is loaded again if the phone has discarded its WebGL context, which may happen while the
 * application is in the background.
 */
const library = memoizeAsync(async () => (await import('libpag')).PAGInit({ locateFile: () => wasm }), isLost)

/**
 * The frames of a loop are cached if all of them together have at most this many pixels. Only its first run then takes
 * work.
 */
const MOST_CACHED = 6_000_000

/**
 * Returns the size and frame rate at which an animation is drawn. For a large loop, both are reduced to save work,
 * since it is only a soft background.
 */
function formOf(movie: Awaited<ReturnType<types.PAG['PAGFile']['load']>>, { loop, pixels }: Opening) {
  const [duration, rate] = [movie.duration() / 1000, movie.frameRate()]
  const { width, height } = sharpSize({ width: movie.width(), height: movie.height() }, pixels)
  const size = (width * height * duration * rate) / 1000 / MOST_CACHED
  if (!loop || size <= 1) return { duration, rate, width, height, isKept: loop }
  const scale = clamp(Math.sqrt(2 / size), 0.5, 1)
  const smaller = { width: Math.ceil(width * scale), height: Math.ceil(height * scale) }
  // With half the frames at half the width and height, a loop of up to 8 times the limit fits.
  return { duration, rate: rate / 2, ...smaller, isKept: size <= 8 }
}

/**
 * Throws if the pictures in a PAG file are too large to unpack. The library only unpacks WebP pictures, and the file
 * contains them unchanged.
 */
async function refuseHuge(file: Blob): Promise<void> {
  const bytes = new Uint8Array(await file.arrayBuffer())
  const mayUnpack = pictureLimit()
  for (const { index } of new TextDecoder('latin1').decode(bytes).matchAll(/RIFF.{4}WEBP/gs))
    if (!mayUnpack(bytes.subarray(index))) throw new RangeError('The pictures are too large')
}

async function open(opening: Opening, port: MessagePort): Promise<void> {
  const pag = await library()
  const { PAGFile, PAGView, globalCanvas } = pag
  await refuseHuge(opening.file)
  const movie = await PAGFile.load(opening.file)
  const { duration, rate, width, height, isKept } = formOf(movie, opening)

  /** Prepares a canvas. Returns the player and a function that draws a frame on the canvas. */
  async function drawOn(canvas: OffscreenCanvas) {
    // All animations are drawn on one WebGL canvas, since browsers only allow a few. It grows only when needed: the
    // larger it is, the longer each frame takes.
    const all = globalCanvas.canvas ?? { width: 0, height: 0 }
    if (all.width < width || all.height < height)
      globalCanvas.setCanvasSize(Math.max(all.width, width), Math.max(all.height, height))
    const context = canvas.getContext('2d')!
    Object.assign(canvas, { getContext: () => context }) // the player calls it again, which fails in Firefox
    const player = (await PAGView.init(movie, canvas, { useScale: false, useCanvas2D: true }))!
    const kept: OffscreenCanvas[] = []
    const draw = async (frame: number) => {
      if (isLost(pag)) throw new Error('The drawing context is lost') // the cached frames are lost, too
      const picture = kept[frame]
      if (picture) {
        context.clearRect(0, 0, width, height)
        context.drawImage(picture, 0, 0)
        return
      }
      player.setProgress(((frame + 0.5) * 1000) / rate / duration) // its middle, as rounding could miss its start
      await player.flush()
      if (!isKept) return
      kept[frame] = new OffscreenCanvas(width, height)
      kept[frame].getContext('2d')!.drawImage(canvas, 0, 0)
    }
    return { draw, player }
  }

  let stage: ReturnType<typeof drawOn> | undefined
  port.onmessage = async ({ data }: MessageEvent<OffscreenCanvas | number | undefined>) => {
    try {
      if (data === undefined) {
        port.close()
        const { player } = (await stage) ?? {}
        if (isLost(pag)) return
        player?.destroy()
        movie.destroy()
        return
      }
      if (typeof data === 'number') await (await stage)!.draw(data)
      else await (stage = drawOn(data))
      port.postMessage({})
    } catch (error) {
      port.postMessage({ error })
    }
  }
  port.postMessage({ width, height, duration, rate } satisfies FilmInfo)
}

addEventListener('message', ({ data, ports: [port] }: MessageEvent<Opening>) =>
  open(data, port!).catch((error) => port!.postMessage({ error })),
)
postMessage('started')
