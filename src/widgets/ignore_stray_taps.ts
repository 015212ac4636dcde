import { lastClosing } from '#/overlay/tap_shield'

/** Milliseconds that users need to see a button and tap it. */
const REACTION = 450

/**
 * The `ref` of a button that spends something, or does what can't be undone, without a question. The button ignores taps
 * until it has been in its place for 450 ms, with no dialog above it: earlier ones were aimed at what was there before.
 * Clicks by the keyboard or a screen reader always count. If the button gets another meaning, give it another `key`.
 * `instead` is called for each ignored tap. A button that moves often needs it, so that the user gets an answer.
 */
export function ignoreStrayTaps(button: HTMLElement | null, instead?: () => void) {
  if (!button) return
  button.dataset.ignoresStrayTaps = ''
  let place: DOMRectReadOnly | undefined
  let since = 0
  let observer: IntersectionObserver | undefined
  /** Waits until half of the button is in view or, with a frame around its place, until half of it has left that. */
  const watch = (rootMargin = '0px') => {
    const look = (changes: IntersectionObserverEntry[]) => {
      const { intersectionRatio, boundingClientRect: box, rootBounds } = changes.at(-1)!
      if (intersectionRatio >= 0.5 === !!place) return
      place = place ? undefined : box
      since = performance.now()
      const { width, height } = rootBounds!
      watch(place && `${-box.top}px ${box.right - width}px ${box.bottom - height}px ${-box.left}px`)
    }
    observer?.disconnect()
    observer = new IntersectionObserver(look, { rootMargin, threshold: 0.5 })
    observer.observe(button)
  }
  watch()
  button.addEventListener('click', (event) => {
    const { x, y, width, height } = button.getBoundingClientRect() // it may have moved since the last frame
    const isThere = place && Math.abs(x - place.x) < width / 2 && Math.abs(y - place.y) < height / 2
    const isMeant = isThere && event.timeStamp - Math.max(since, lastClosing) > REACTION
    if (!event.detail || isMeant) return
    event.stopPropagation()
    instead?.()
  })
  return () => observer?.disconnect()
}
