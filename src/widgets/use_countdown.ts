import { useEffect, useReducer, useState } from 'react'
import { serverNow } from '#/utils/server_clock'

/** Whole seconds until a moment of the server's clock, so that all phones show the same; 0 after it. */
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

/** Counts so many seconds down to 0 by the phone's clock. `start` begins anew. */
export function useCountdown(seconds: number): { left: number; start: () => void } {
  const endFromNow = () => Date.now() + seconds * 1000
  const [end, setEnd] = useState(endFromNow)
  return { left: useSecondsLeft(end, Date.now), start: () => setEnd(endFromNow()) }
}
