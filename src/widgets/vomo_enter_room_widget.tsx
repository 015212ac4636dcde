import type { ReactNode } from 'react'
import { VomoEffectPlayer } from './svga/vomo_effect_player'

interface Props {
  animationUrl: string | null | undefined
  /** The size of the animation. Without one, the content stands alone. */
  className: string
  children: ReactNode
}

/** An entrance: its animation runs behind the content. */
export const VomoEnterRoomWidget = ({ animationUrl, className, children }: Props) =>
  animationUrl ? (
    <div className={`relative ${className}`}>
      <VomoEffectPlayer src={animationUrl} loop className="absolute inset-0" />
      <div className="absolute inset-0">{children}</div>
    </div>
  ) : (
    children
  )
