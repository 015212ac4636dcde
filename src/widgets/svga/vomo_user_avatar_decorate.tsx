import type { ReactNode } from 'react'
import { VomoEffectPlayer } from './vomo_effect_player'

/** Milliseconds. Lines of a flooded chat are gone by then. */
const PATIENCE = 400

interface Props {
  /** The avatar. */
  children: ReactNode
  animationUrl?: string | null | undefined
  /** A still picture for those without an animation. */
  icon?: string | null | undefined
  /** How much larger than the avatar the decoration is. */
  scale?: number
  decorationAbove?: boolean
  className?: string
}

/** Lays a frame or a ripple over or under an avatar. */
export function VomoUserAvatarDecorate({
  children,
  animationUrl,
  icon,
  scale = 1,
  decorationAbove = false,
  className = '',
}: Props) {
  const src = animationUrl || icon
  if (!src) return children
  return (
    <div className={`relative isolate ${className}`}>
      <div className={`absolute ${decorationAbove ? 'z-1' : ''}`} style={{ inset: `${50 * (1 - scale)}%` }}>
        <VomoEffectPlayer src={src} loop patience={PATIENCE} />
      </div>
      <div className="relative size-full">{children}</div>
    </div>
  )
}
