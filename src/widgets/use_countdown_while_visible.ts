import { useEffect, useEffectEvent, useState } from 'react'
import { useIsVisible } from '#/state/visibility'

/**
 * Counts down from `seconds`, and calls `onEnd` at 0. Pauses while another page covers the view or the application is
 * in the background. For dialogs that close or decide by themselves.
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
