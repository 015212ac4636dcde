import { memoizeAsync } from '#/utils/async_tasks'
import { workerReady } from '#/utils/wait'
import { fillPlace, sharpCanvas } from './canvas'
import { openInWorker } from './film_port'
import type { OpenFilm, Size } from './play_effect'
import type { FilmInfo, Opening, Stage } from './svga_worker'

const painter = memoizeAsync(() =>
  workerReady(new Worker(new URL('./svga_worker.ts', import.meta.url), { type: 'module' })),
)

const ids = new WeakMap<Blob, number>()
let lastId = 0
function idOf(file: Blob): number {
  const id = ids.get(file) ?? ++lastId
  ids.set(file, id)
  return id
}

export const openSvga: OpenFilm = async (file, effect, pixels) => {
  const worker = await painter()
  const keys = Object.keys({ ...effect.pictures, ...effect.texts })
  const opening = { file, id: idOf(file), keys } satisfies Opening
  return openInWorker(worker, opening, async (movie: FilmInfo, port) => {
    const view = sharpCanvas(movie, pixels)
    const [pictures, texts] = [new Map<string, ImageBitmap>(), new Map<string, ImageBitmap>()]
    const fill = async ([key, size]: [string, Size]) => {
      const filling = await fillPlace(effect, key, size)
      if (filling) (effect.pictures?.[key] ? pictures : texts).set(key, await createImageBitmap(filling))
    }
    await Promise.all([...movie.places].map(fill))
    const canvas = view.transferControlToOffscreen()
    await port.set({ canvas, pictures, texts } satisfies Stage, [canvas, ...pictures.values(), ...texts.values()])
    return {
      view,
      duration: (1000 * movie.frameCount) / movie.rate,
      rate: movie.rate,
      draw: (time) => port.draw(Math.floor((time * movie.rate) / 1000)),
      close: port.close,
    }
  })
}
