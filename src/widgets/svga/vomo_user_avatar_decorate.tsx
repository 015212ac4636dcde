import type { ReactNode } from 'react'
import { VomoEffectPlayer } from './vomo_effect_player'

/**
 * Time that an avatar must be visible before its decoration is loaded, in milliseconds. In a busy chat, most avatars
 * scroll away earlier.
 */
const VISIBLE_BEFORE_LOADING = 400

interface Props {
  children: ReactNode
  animationUrl?: string | null | undefined
  /** Still picture, used if the decoration has no animation. */
  icon?: string | null | undefined
  /** Size of the decoration, relative to the avatar. */
  scale?: number
  decorationAbove?: boolean
  className?: string
}

/**
 * Adds a frame or a ripple to an avatar, above or behind it. Without an animation and a picture, only the avatar is
 * shown.
 */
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
        <VomoEffectPlayer src={src} loop loadDelay={VISIBLE_BEFORE_LOADING} />
      </div>
      <div className="relative size-full">{children}</div>
    </div>
  )
}
