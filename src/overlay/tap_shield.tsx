import { useEffect } from 'react'
import { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'

/**
 * Milliseconds for which the shield swallows taps after it was raised. Two taps within this time belong to one series.
 */
const MOMENT = 450
/** Largest distance between two taps of the same series, in pixels. */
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
 * Swallows all taps for 450 ms. Call it when a page or dialog opens or closes, or when the loading view closes: taps at
 * that moment were aimed at the previous view.
 */
export function raiseTapShield(): void {
  raisedAt = performance.now()
  isRaised.state = true
  lowerLater()
}

/** Keeps the shield up while the user continues a series of taps that began before it was raised, in the same place. */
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

/** The invisible layer that swallows the taps. It covers the pages and dialogs. */
export function TapShield() {
  useEffect(followTaps, [])
  return useWatch(isRaised) ? <div aria-hidden data-untouchable className="absolute inset-0" /> : null
}
