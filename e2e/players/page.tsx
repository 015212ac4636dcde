import type { ComponentProps } from 'react'
import { createRoot } from 'react-dom/client'
import { jsonObject, text } from '#/model/record'
import { VomoCacheManager } from '#/services/cache_manager/vomo_cache_manager'
import { StorageUtil } from '#/services/cache_manager/vomo_storage_util'
import { drawFrame } from '#/widgets/svga/draw_frame'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { parseSvga } from '#/widgets/svga/vomo_parser'
import { openSvga } from '#/widgets/svga/vomo_player'
import '#/styles/app.css'

type Props = ComponentProps<typeof VomoEffectPlayer>

const root = createRoot(document.getElementById('root')!)

export const stage = {
  /** The `src` of each play that has reported its end. */
  ended: [] as Props['src'][],
  /**
   * Shows these effects instead of the previous ones. An effect with the name of a previous one replaces it in place.
   */
  show(effects: Record<string, Props>) {
    root.render(
      Object.entries(effects).map(([name, effect]) => (
        <VomoEffectPlayer
          key={name}
          className="h-200 w-96"
          {...effect}
          onComplete={() => stage.ended.push(effect.src)}
        />
      )),
    )
  },
  /** Returns for each effect how much of its picture isn't transparent, and how much is magenta, from 0 to 1. */
  seen: () =>
    [...document.querySelectorAll('canvas, video, img')].map((view) => {
      const context = new OffscreenCanvas(50, 50).getContext('2d', { willReadFrequently: true })!
      context.drawImage(view as HTMLCanvasElement, 0, 0, 50, 50)
      const { data } = context.getImageData(0, 0, 50, 50)
      const pixels = Array.from({ length: 2500 }, (_, i) => [...data.subarray(4 * i, 4 * i + 4)])
      const part = (test: (color: number[]) => boolean) => pixels.filter(test).length / pixels.length
      return {
        filled: part(([, , , alpha]) => alpha! > 0),
        magenta: part(([red, green, blue]) => red! > 200 && green! < 60 && blue! > 200),
      }
    }),
  files: VomoCacheManager,
  box: StorageUtil,
  kinds: { jsonObject, text },
  parseSvga,
  openSvga,
  drawFrame,
}
Object.assign(window, { stage })
