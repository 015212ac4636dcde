import { useEffect, useEffectEvent, useState } from 'react'
import { useIsVisible } from '#/state/visibility'

/**
 * Counts down the seconds while the user can see the view, and calls `onEnd` at 0. For views that close or decide by
 * themselves.
 */
export function useCountdownWhileVisible(seconds: number, onEnd: () => void): number {
  const [left, setLeft] = useState(seconds)
  const isInSight = useIsVisible()
  const end = useEffectEvent(onEnd)
  useEffect(() => {
    if (!left) return end()
    if (!isInSight) return
    const timer = setTimeout(setLeft, 1000, left - 1)
    return () => clearTimeout(timer)
  }, [left, isInSight])
  return left
}
