import { type ReactNode, useEffect, useRef } from 'react'
import { Logger } from '../../utils/logger/logger'
import { type Effect, playEffect } from './play_effect'

interface Props extends Effect {
  /** Called once for every `src`: when it has run out, can't be played or is replaced. */
  onComplete?: (() => void) | undefined
  className?: string | undefined
  /** Shown until the effect is. */
  children?: ReactNode
}

/** Plays an effect file of any kind, over the size that its class gives it. Touches go through it. */
export function VomoEffectPlayer({ onComplete, className = 'size-full', children, ...effect }: Props) {
  const box = useRef<HTMLDivElement>(null)
  /** To be called when the play that is running ends. */
  const complete = useRef<Props['onComplete'] | null>(null)

  useEffect(() => {
    const end = () => {
      const report = complete.current
      complete.current = null
      report?.()
    }
    // What this one replaces has ended.
    end()
    complete.current = onComplete
    const gone = new AbortController()
    playEffect(effect, box.current!, gone.signal)
      .catch((error) => Logger.error('try_catch_exception', `effect can't be played: ${effect.src}`, error))
      .then(() => gone.signal.aborted || end())
    return () => gone.abort()
  }, [effect.src, effect.loop, effect.still])

  useEffect(() => {
    if (complete.current !== null) complete.current = onComplete
  })

  return (
    <div ref={box} aria-hidden className={`pointer-events-none contain-layout ${className}`}>
      {children && <div className="hidden size-full only:block">{children}</div>}
    </div>
  )
}
