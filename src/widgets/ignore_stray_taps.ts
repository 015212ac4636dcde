/** Milliseconds that users need to see a button and tap it. */
const REACTION = 450
/** Milliseconds between two looks at the place of a button. */
const INTERVAL = 100

/**
 * The `ref` of a button that spends something, or does what can't be undone, without a question. The button ignores taps
 * until it has been in its place for 450 ms, with no dialog above it: earlier ones were aimed at what was there before.
 * Clicks by the keyboard or a screen reader always count. `instead` is called for each ignored tap. A button that moves
 * often needs it, so that the user gets an answer.
 */
export function ignoreStrayTaps(button: HTMLElement | null, instead?: () => void) {
  if (!button) return
  let place = { x: Infinity, y: 0, since: 0 }
  const look = () => {
    if (button.checkVisibility?.() === false) return // on a covered page, measuring costs time
    const { x, y, height } = button.getBoundingClientRect()
    const hasMoved = Math.hypot(x - place.x, y - place.y) > height / 2
    if (hasMoved || button.closest('[aria-hidden=true]')) place = { x, y, since: performance.now() }
  }
  look()
  const timer = setInterval(look, INTERVAL)
  button.addEventListener('click', (event) => {
    look()
    if (!event.detail || performance.now() - place.since >= REACTION) return
    event.stopPropagation()
    instead?.()
  })
  return () => clearInterval(timer)
}
