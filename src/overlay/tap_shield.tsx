import { useEffect } from 'react'
import { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'

/** Milliseconds for which the shield stays up. Taps that follow each other faster are a series. */
const MOMENT = 450
/** Pixels between two taps that count as taps in the same place. */
const SAME_PLACE = 40

const isRaised = new Notifier(false)
let raisedAt = 0
let timer: ReturnType<typeof setTimeout>

function lowerLater() {
  clearTimeout(timer)
  timer = setTimeout(() => {
    isRaised.state = false
  }, MOMENT)
}

/**
 * Swallows all taps for 450 ms. Call it when a page, a dialog or the loading view has appeared or gone: taps of that moment
 * were aimed at what was there before.
 */
export function raiseTapShield(): void {
  raisedAt = performance.now()
  isRaised.state = true
  lowerLater()
}

/** Keeps the shield up for a user who goes on tapping in the place where they tapped before it was raised. */
function followTaps(): () => void {
  let last = { x: 0, y: 0, time: 0 }
  let firstOfSeries = 0
  const follow = ({ clientX: x, clientY: y, timeStamp: time }: PointerEvent) => {
    const isNext = time - last.time < MOMENT && Math.hypot(x - last.x, y - last.y) < SAME_PLACE
    if (!isNext) firstOfSeries = time
    last = { x, y, time }
    if (isRaised.state && firstOfSeries < raisedAt) lowerLater()
  }
  addEventListener('pointerdown', follow, true)
  return () => removeEventListener('pointerdown', follow, true)
}

/** The layer that swallows the taps, above the pages and dialogs. */
export function TapShield() {
  useEffect(followTaps, [])
  return useWatch(isRaised) ? <div aria-hidden data-untouchable className="absolute inset-0" /> : null
}
