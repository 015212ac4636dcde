import { lasting } from '#/utils/sharing'
import { started } from '#/utils/wait'
import { fillPlace, sharpCanvas } from './canvas'
import type { OpenFilm, Size } from './play_effect'
import type { Opening, Playbill, Stage } from './svga_worker'

const painter = lasting(() => started(new Worker(new URL('./svga_worker.ts', import.meta.url), { type: 'module' })))

const ids = new WeakMap<Blob, number>()
let lastId = 0
function idOf(file: Blob): number {
  const id = ids.get(file) ?? ++lastId
  ids.set(file, id)
  return id
}

export const openSvga: OpenFilm = async (file, effect, pixels) => {
  const worker = await painter()
  const { port1: port, port2 } = new MessageChannel()
  const answer = <T>() =>
    new Promise<T>((resolve, reject) => {
      port.onmessage = ({ data }) => (data.error ? reject(data.error) : resolve(data))
    })
  const keys = Object.keys({ ...effect.pictures, ...effect.texts })
  worker.postMessage({ file, id: idOf(file), keys } satisfies Opening, [port2])
  const movie = await answer<Playbill>()

  const view = sharpCanvas(movie, pixels)
  const [pictures, texts] = [new Map<string, ImageBitmap>(), new Map<string, ImageBitmap>()]
  const fill = async ([key, size]: [string, Size]) => {
    const filling = await fillPlace(effect, key, size)
    if (filling) (effect.pictures?.[key] ? pictures : texts).set(key, await createImageBitmap(filling))
  }
  await Promise.all([...movie.places].map(fill))
  const canvas = view.transferControlToOffscreen()
  port.postMessage({ canvas, pictures, texts } satisfies Stage, [canvas, ...pictures.values(), ...texts.values()])
  await answer()

  let shown = -1
  return {
    view,
    duration: (1000 * movie.frameCount) / movie.rate,
    rate: movie.rate,
    draw(time) {
      const frame = Math.floor((time * movie.rate) / 1000)
      if (frame === shown) return
      port.postMessage((shown = frame))
      return answer()
    },
    close() {
      port.postMessage(undefined)
      port.close()
    },
  }
}
