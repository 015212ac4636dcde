import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { isMotionReduced } from '#/utils/motion'

/** Where a view is at a share of its time: so far from its place, towards the end of a line. And how it goes on. */
export type Station = readonly [time: number, distance: string, easing?: string]

interface Props {
  path: readonly Station[]
  /** In milliseconds. */
  duration: number
  /** Called once, after that time. */
  onComplete: () => void
  className: string
  /** It waits unseen in its place. */
  isHeld?: boolean
  children: ReactNode
}

/** A view that comes and goes along the lines of the text. For who wants less motion, it stands in its place meanwhile. */
export function VomoSlide({ path, duration, onComplete, className, isHeld = false, children }: Props) {
  const view = useRef<HTMLDivElement>(null)
  const end = useEffectEvent(onComplete)
  useEffect(() => {
    if (isHeld) return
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
  }, [path, duration, isHeld])
  return (
    <div ref={view} className={`${className} ${isHeld ? 'invisible' : ''}`}>
      {children}
    </div>
  )
}
