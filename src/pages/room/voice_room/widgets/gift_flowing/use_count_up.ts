import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import { isMotionReduced } from '#/utils/motion'

const STEPS = 4

/**
 * Counts to a new number in a few steps. Meanwhile the element with the returned ref grows to `peak` times its size and
 * shrinks again.
 */
export function useCountUp(target: number, peak: number): [shown: number, view: RefObject<HTMLSpanElement | null>] {
  const view = useRef<HTMLSpanElement>(null)
  const [shown, setShown] = useState(target)
  const count = useEffectEvent(() => {
    if (shown === target) return
    if (!isMotionReduced()) view.current!.animate({ scale: [1, peak, 1] }, 500)
    let step = 0
    const timer = setInterval(() => {
      setShown(Math.round(shown + ((target - shown) * ++step) / STEPS))
      if (step === STEPS) clearInterval(timer)
    }, 100)
    return () => clearInterval(timer)
  })
  useEffect(() => count(), [target])
  return [shown, view]
}
