import { lastClosing, REACTION } from '#/overlay/tap_shield'

/** `look` is called when another tenth of the button comes into view or leaves it. */
const threshold = Array.from({ length: 11 }, (_, i) => i / 10)

/**
 * The `ref` of a button that spends something, or does what can't be undone, without a question. The button ignores taps
 * until it has been in its place for 450 ms, with no dialog above it: earlier ones were aimed at what was there before.
 * Clicks by the keyboard or a screen reader always count. If the button gets another meaning, give it another `key`.
 * `instead` is called for each ignored tap. A button that moves often needs it, so that the user gets an answer.
 */
export function ignoreStrayTaps(button: HTMLElement | null, instead?: () => void) {
  if (!button) return
  button.dataset.ignoresStrayTaps = ''
  /** Where the button is. Undefined while it is out of view. */
  let place: DOMRectReadOnly | undefined
  let since = 0
  let observer: IntersectionObserver | undefined
  const isInPlace = ({ x, y, width, height }: DOMRectReadOnly) =>
    !!place && Math.abs(x - place.x) < width / 2 && Math.abs(y - place.y) < height / 2

  const look = (changes: IntersectionObserverEntry[]) => {
    const { intersectionRatio, boundingClientRect: box, rootBounds } = changes.at(-1)!
    if (intersectionRatio ? isInPlace(box) : !place) return
    place = intersectionRatio ? box : undefined
    since = performance.now()
    const { width, height } = rootBounds!
    watch(place && `${-box.top}px ${box.right - width}px ${box.bottom - height}px ${-box.left}px`)
  }
  /** Observes how much of the button is in view or, with margins around its place, how much of it is still there. */
  const watch = (rootMargin = '0px') => {
    observer?.disconnect()
    observer = new IntersectionObserver(look, { rootMargin, threshold })
    observer.observe(button)
  }
  watch()
  button.addEventListener('click', (event) => {
    if (!isInPlace(button.getBoundingClientRect())) {
      place = undefined // it has moved since the last frame
      watch()
    }
    const isMeant = place && event.timeStamp - Math.max(since, lastClosing) > REACTION
    if (!event.detail || isMeant) return
    event.stopPropagation()
    instead?.()
  })
  return () => observer?.disconnect()
}
