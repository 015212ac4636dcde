import { useEffect, useReducer, useState } from 'react'
import { serverNow } from '#/utils/server_clock'

/**
 * Returns the number of seconds until `deadline`, rounded up, and 0 after it. By default, it uses the server's clock,
 * so that all phones show the same number.
 */
export function useSecondsLeft(deadline: number, now = serverNow): number {
  const [, tick] = useReducer((ticks: number) => ticks + 1, 0)
  const left = Math.max(0, Math.ceil((deadline - now()) / 1000))
  useEffect(() => {
    if (!left) return
    const timer = setTimeout(tick, Math.min(1000, deadline - now() - (left - 1) * 1000))
    return () => clearTimeout(timer)
  })
  return left
}

/** Counts down from `seconds` to 0, beginning when the view is mounted. `start` begins again. */
export function useCountdown(seconds: number): { left: number; start: () => void } {
  const endFromNow = () => Date.now() + seconds * 1000
  const [end, setEnd] = useState(endFromNow)
  return { left: useSecondsLeft(end, Date.now), start: () => setEnd(endFromNow()) }
}
