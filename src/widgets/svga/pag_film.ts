import type { types } from 'libpag'
import { clamp } from '#/utils/numbers'
import { lasting } from '#/utils/sharing'
import wasm from '../../../node_modules/libpag/lib/libpag.wasm?url'
import { makeCanvas, sharpCanvas } from './canvas'
import type { OpenFilm, Size } from './play_effect'

const isLost = ({ globalCanvas: { canvas } }: types.PAG) =>
  Boolean((canvas?.getContext('webgl') as WebGLRenderingContext | undefined)?.isContextLost())

/** Anew after the phone has taken away what all PAG films are drawn with, as it may do in the background. */
const library = lasting(async () => (await import('libpag')).PAGInit({ locateFile: () => wasm }), isLost)

/** Of all pictures of a loop together. Up to that they are kept, so that only its first run costs time. */
const MOST_PIXELS = 6_000_000

/** How a movie is drawn. A large loop is a soft ground for something else: fewer and smaller pictures do for it. */
function formOf(movie: Awaited<ReturnType<types.PAG['PAGFile']['load']>>, loop: boolean, pixels: Size) {
  const [duration, rate] = [movie.duration() / 1000, movie.frameRate()]
  const view = sharpCanvas({ width: movie.width(), height: movie.height() }, pixels)
  const size = (view.width * view.height * duration * rate) / 1000 / MOST_PIXELS
  if (!loop || size <= 1) return { duration, rate, view, isKept: loop }
  const scale = clamp(Math.sqrt(2 / size), 0.5, 1)
  const smaller = makeCanvas(view.width * scale, view.height * scale)
  return { duration, rate: rate / 2, view: smaller, isKept: (size * scale ** 2) / 2 <= 1 }
}

export const openPag: OpenFilm = async (file, { loop = false }, pixels) => {
  const pag = await library()
  const { PAGFile, PAGView, globalCanvas } = pag
  const movie = await PAGFile.load(file)
  const { duration, rate, view, isKept } = formOf(movie, loop, pixels)
  // All are drawn on one WebGL canvas, since a browser keeps only a few of them. The larger it is, the longer each takes.
  const { width, height } = globalCanvas.canvas ?? { width: 0, height: 0 }
  if (width < view.width || height < view.height)
    globalCanvas.setCanvasSize(Math.max(width, view.width), Math.max(height, view.height))
  const player = (await PAGView.init(movie, view, { useScale: false, useCanvas2D: true }))!
  const context = view.getContext('2d')!
  const kept: HTMLCanvasElement[] = []
  let shown = 0
  let drawing: Promise<unknown> | undefined
  const paint = async (frame: number) => {
    if (isLost(pag)) throw new Error('The drawing context is lost')
    player.setProgress((frame * 1000) / rate / duration)
    await player.flush()
    if (!isKept) return
    kept[frame] = makeCanvas(view.width, view.height)
    kept[frame].getContext('2d')!.drawImage(view, 0, 0)
  }
  return {
    view,
    duration,
    rate,
    draw(time) {
      const frame = Math.floor((time * rate) / 1000)
      if (frame === shown) return
      shown = frame
      const picture = kept[frame]
      if (!picture) return (drawing = paint(frame))
      context.clearRect(0, 0, view.width, view.height)
      context.drawImage(picture, 0, 0)
    },
    async close() {
      await drawing?.catch(() => {})
      if (isLost(pag)) return
      player.destroy()
      movie.destroy()
    },
  }
}
