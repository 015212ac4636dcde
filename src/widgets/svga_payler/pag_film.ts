import type { types } from 'libpag'
import wasm from '../../../node_modules/libpag/lib/libpag.wasm?url'
import { sharpCanvas } from './canvas'
import type { OpenFilm } from './play_effect'

let loading: Promise<types.PAG> | undefined
const load = () =>
  (loading ??= import('libpag')
    .then(({ PAGInit }) => PAGInit({ locateFile: () => wasm }))
    .catch((error) => {
      loading = undefined
      throw error
    }))

export const openPag: OpenFilm = async (file, _effect, pixels) => {
  const { PAGFile, PAGView } = await load()
  const movie = await PAGFile.load(file)
  const [duration, rate] = [movie.duration() / 1000, movie.frameRate()]
  const view = sharpCanvas({ width: movie.width(), height: movie.height() }, pixels)
  // Drawn in one WebGL context for all, since a browser keeps only a few of them.
  const player = (await PAGView.init(movie, view, { useScale: false, useCanvas2D: true }))!
  let shown = 0
  let drawing: Promise<unknown> | undefined
  return {
    view,
    duration,
    draw(time) {
      const frame = Math.floor((time * rate) / 1000)
      if (frame === shown || drawing) return
      shown = frame
      player.setProgress(time / duration)
      drawing = player.flush().finally(() => {
        drawing = undefined
      })
    },
    async close() {
      await drawing?.catch(() => {})
      player.destroy()
      movie.destroy()
    },
  }
}
