import { useEffect, useState } from 'react'

/** Counts seconds down to 0 by the clock, so that a phone that slept is told the truth. `start` begins anew. */
export function useCountdown(seconds: number): { left: number; start: () => void } {
  const [end, setEnd] = useState(() => Date.now() + seconds * 1000)
  const [left, setLeft] = useState(seconds)
  useEffect(() => {
    const timer = setInterval(() => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000))
      setLeft(left)
      if (!left) clearInterval(timer)
    }, 1000)
    return () => clearInterval(timer)
  }, [end])
  const start = () => {
    setEnd(Date.now() + seconds * 1000)
    setLeft(seconds)
  }
  return { left, start }
}
