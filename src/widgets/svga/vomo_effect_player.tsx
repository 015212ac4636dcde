import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { holdPopUps } from '#/overlay/is_effect_playing'
import { Logger } from '#/utils/logger/logger'
import { retryWhileVisible, untilVisible } from '#/utils/watch_visibility'
import type { Effect } from './play_effect'

interface Props extends Omit<Effect, 'src'> {
  /** See `Effect`. While it is undefined, only the `children` are shown. */
  src: Effect['src'] | undefined
  /** Called when the effect has ended or can't be played, but not if it is replaced or removed before that. */
  onComplete?: (() => void) | undefined
  className?: string | undefined
  /** Shown until the effect appears. */
  children?: ReactNode
}

/**
 * Plays an effect. A loop loads when it becomes visible, and is retried in the background if it fails. Pop-ups wait for
 * the end of a full-screen effect that isn't a loop.
 */
async function play(effect: Effect, box: HTMLElement, signal: AbortSignal): Promise<void> {
  if (effect.loop) await untilVisible(box, signal, effect.loadDelay)
  const begin = async () => {
    const { playEffect } = await import('./play_effect')
    const release = fillsScreen(effect, box) ? holdPopUps(box) : () => {}
    await playEffect(effect, box, signal).finally(release)
  }
  try {
    await begin()
  } catch (error) {
    if (effect.loop) void retryWhileVisible(box, signal, () => succeeds(begin))
    throw error
  }
}

const fillsScreen = ({ loop }: Effect, box: HTMLElement) =>
  !loop && box.clientWidth >= (box.closest('.phone')?.clientWidth ?? Number.POSITIVE_INFINITY)

const succeeds = (begin: () => Promise<void>) =>
  begin().then(
    () => true,
    () => false,
  )

/**
 * Plays an effect file of any kind. `className` gives its size, and touches pass through it. To play the same file
 * again, pass a new `key`.
 */
export function VomoEffectPlayer({ src, onComplete, className = 'size-full', children, ...options }: Props) {
  const box = useRef<HTMLDivElement>(null)
  const end = useEffectEvent(() => onComplete?.())

  useEffect(() => {
    if (!src) return
    const gone = new AbortController()
    play({ ...options, src }, box.current!, gone.signal)
      .catch((error) => Logger.error('try_catch_exception', `effect can't be played: ${src}`, error))
      .then(() => gone.signal.aborted || end())
    return () => gone.abort()
  }, [src, options.loop])

  return (
    <div ref={box} aria-hidden className={`pointer-events-none contain-layout ${className}`}>
      {/* The transition keeps the children until the browser has drawn the first frame of the effect. */}
      {children && (
        <div className="hidden size-full transition-[display] transition-discrete duration-150 only:block">
          {children}
        </div>
      )}
    </div>
  )
}
