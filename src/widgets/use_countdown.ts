import { useEffect, useReducer, useState } from 'react'
import { serverNow } from '../utils/server_clock'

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

/** Whole seconds until a moment of the server's clock, so that all phones show the same; 0 after it. */
export function useSecondsLeft(deadline: number): number {
  const [, tick] = useReducer((ticks: number) => ticks + 1, 0)
  const left = Math.max(0, Math.ceil((deadline - serverNow()) / 1000))
  useEffect(() => {
    if (!left) return
    const timer = setTimeout(tick, Math.min(1000, deadline - serverNow() - (left - 1) * 1000))
    return () => clearTimeout(timer)
  })
  return left
}
