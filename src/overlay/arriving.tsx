import { useEffect, useState } from 'react'

/** Milliseconds. */
const MOMENT = 450

/**
 * Lies over what is just coming in, and takes the touches of its first moment: they were meant for what stood there before.
 * The first pages come without a touch, so that the next one is meant for them.
 */
export function Arriving({ isPage = false }) {
  const [isOver, end] = useState(isPage && navigator.userActivation?.hasBeenActive === false)
  useEffect(() => {
    const timer = setTimeout(end, MOMENT, true)
    return () => clearTimeout(timer)
  }, [])
  return isOver ? null : <div aria-hidden data-untouchable className="pointer-events-auto absolute inset-0" />
}

/**
 * Lies under the loading view, and stays for a moment after it: the taps of an impatient thumb were meant for what has
 * ended by then, and must not begin it again. Each of them makes it stay anew.
 */
export function AfterLoading({ isLoading }: { isLoading: boolean }) {
  const [isOver, end] = useState(true)
  const [taps, setTaps] = useState(0)
  useEffect(() => {
    if (isLoading) return end(false)
    const timer = setTimeout(end, MOMENT, true)
    return () => clearTimeout(timer)
  }, [isLoading, taps])
  return isOver ? null : (
    <div
      aria-hidden
      data-untouchable={isLoading ? undefined : true}
      className="absolute inset-0"
      onPointerDown={() => setTaps(taps + 1)}
    />
  )
}
