import { useEffect, useReducer, useState } from 'react'

/** Counts seconds down to 0 by the clock, so that a phone that slept is told the truth. `start` begins anew. */
export function useCountdown(seconds: number): { left: number; start: () => void } {
  const [end, setEnd] = useState(() => Date.now() + seconds * 1000)
  const [, tick] = useReducer((ticks: number) => ticks + 1, 0)
  const left = Math.max(0, Math.round((end - Date.now()) / 1000))
  const isOver = left === 0
  useEffect(() => {
    if (isOver) return
    const timer = setInterval(tick, 1000)
    return () => clearInterval(timer)
  }, [end, isOver])
  return { left, start: () => setEnd(Date.now() + seconds * 1000) }
}
