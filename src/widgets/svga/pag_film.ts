import { memoizeAsync } from '#/utils/async_tasks'
import { workerReady } from '#/utils/wait'
import { makeCanvas } from './canvas'
import { openInWorker } from './film_port'
import type { FilmInfo, Opening } from './pag_worker'
import type { OpenFilm } from './play_effect'

const painter = memoizeAsync(() =>
  workerReady(new Worker(new URL('./pag_worker.ts', import.meta.url), { type: 'module' })),
)

export const openPag: OpenFilm = async (file, { loop = false }, pixels) =>
  openInWorker(
    await painter(),
    { file, loop, pixels } satisfies Opening,
    async ({ width, height, duration, rate }: FilmInfo, port) => {
      const view = makeCanvas(width, height)
      const canvas = view.transferControlToOffscreen()
      await port.set(canvas, [canvas])
      return { view, duration, rate, draw: (time) => port.draw(Math.floor((time * rate) / 1000)), close: port.close }
    },
  )
