import type { ComponentProps } from 'react'
import { createRoot } from 'react-dom/client'
import { VomoEffectPlayer } from '../../src/widgets/svga_payler/vomo_effect_player'
import '../../src/styles/app.css'

type Props = ComponentProps<typeof VomoEffectPlayer>

const root = createRoot(document.getElementById('root')!)

export const stage = {
  /** The `src` of every play that has reported its end. */
  ended: [] as Props['src'][],
  /** Shows these effects in place of those before. One with the name of a former one replaces it. */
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
  /** How much of each effect's picture isn't transparent, from 0 to 1. */
  filled: () =>
    [...document.querySelectorAll('canvas, video, img')].map((view) => {
      const context = new OffscreenCanvas(20, 20).getContext('2d', { willReadFrequently: true })!
      context.drawImage(view as HTMLCanvasElement, 0, 0, 20, 20)
      const { data } = context.getImageData(0, 0, 20, 20)
      return data.filter((value, i) => i % 4 === 3 && value > 0).length / 400
    }),
}
Object.assign(window, { stage })
