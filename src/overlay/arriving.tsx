import { useEffect, useState } from 'react'

/** Milliseconds. */
const MOMENT = 450

/** Lies over what is just coming in, and takes the touches of its first moment: they were meant for what stood there before. */
export function Arriving() {
  const [isOver, end] = useState(false)
  useEffect(() => {
    const timer = setTimeout(end, MOMENT, true)
    return () => clearTimeout(timer)
  }, [])
  return isOver ? null : <div aria-hidden className="pointer-events-auto absolute inset-0" />
}
