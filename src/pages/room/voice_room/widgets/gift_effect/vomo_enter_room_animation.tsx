import type { ReactNode } from 'react'
import { holdPopUps } from '#/overlay/is_effect_playing'
import { type SlideStep, VomoSlide } from './vomo_slide'

const path: readonly SlideStep[] = [
  [0, '-200cqw'],
  [0.2, '0px'],
  [0.9, '10 * var(--w)'],
  [1, '200cqw'],
]

interface Props {
  children: ReactNode
  /** Called once, when the banner has left the screen. */
  onComplete: () => void
}

const holdPopUpsOver = (view: HTMLElement | null) => holdPopUps(view!)

/** Slides a banner into the room, lets it drift for a while, and slides it out. Pop-ups wait until it has ended. */
export const VomoEnterRoomAnimation = ({ children, onComplete }: Props) => (
  <div ref={holdPopUpsOver} className="absolute inset-0">
    <VomoSlide path={path} duration={5000} onComplete={onComplete} className="absolute start-20 bottom-262 h-56 w-251">
      {children}
    </VomoSlide>
  </div>
)
