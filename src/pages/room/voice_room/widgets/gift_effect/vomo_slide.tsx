import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { isMotionReduced } from '#/utils/motion'

/**
 * One step of a sliding animation: the time from 0 to 1, the distance from the view's normal position (positive towards
 * the end of a text line), and the easing until the next step.
 */
export type SlideStep = readonly [time: number, distance: string, easing?: string]

interface Props {
  path: readonly SlideStep[]
  /** Duration of the animation in milliseconds. */
  duration: number
  /** Called once, when `duration` has passed. */
  onComplete: () => void
  className: string
  /** While true, the view is invisible and the animation doesn't start. */
  isWaiting?: boolean
  children: ReactNode
}

/**
 * Slides a view horizontally along `path`, which is mirrored in right-to-left languages. If the user prefers reduced
 * motion, the view stays in its normal position for the same time.
 */
export function VomoSlide({ path, duration, onComplete, className, isWaiting = false, children }: Props) {
  const view = useRef<HTMLDivElement>(null)
  const end = useEffectEvent(onComplete)
  useEffect(() => {
    if (isWaiting) return
    const towards = document.dir === 'rtl' ? -1 : 1
    const frames = path.map(([offset, distance, easing = 'linear']) => ({
      offset,
      transform: `translateX(calc(${towards} * ${distance}))`,
      easing,
    }))
    const motion = isMotionReduced() ? undefined : view.current!.animate(frames, { duration, fill: 'both' })
    const timer = setTimeout(() => end(), duration)
    return () => {
      clearTimeout(timer)
      motion?.cancel()
    }
  }, [path, duration, isWaiting])
  return (
    <div ref={view} className={`${className} ${isWaiting ? 'invisible' : ''}`}>
      {children}
    </div>
  )
}
