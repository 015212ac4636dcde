import { lastClosing, REACTION } from '#/overlay/tap_shield'

/**
 * The `ref` of a button that spends something, or does what can't be undone, without asking first. The button ignores
 * taps until it has been in its place for 450 ms, with no dialog above it: earlier taps were aimed at what was there
 * before. Clicks by the keyboard or a screen reader always count. If the button gets another meaning, give it another
 * `key`. `instead` is called for each ignored tap. A button that moves often needs it, so that the user gets an answer.
 */
export function ignoreStrayTaps(button: HTMLElement | null, instead?: () => void) {
  if (!button) return
  button.dataset.ignoresStrayTaps = ''
  let place: DOMRectReadOnly | undefined
  let since = 0
  let observer: IntersectionObserver | undefined
  /**
   * Waits until half of the button is in view, and then until half of it has left its place, and so on. `frame` is that
   * place, as distances to the edges of the screen.
   */
  const watch = (frame?: string) => {
    const look = (changes: IntersectionObserverEntry[]) => {
      const { intersectionRatio, boundingClientRect: box, rootBounds } = changes.at(-1)!
      if (intersectionRatio >= 0.5 === !!frame) return
      place = frame ? undefined : box
      since = performance.now()
      const { width, height } = rootBounds!
      watch(place && `${-box.top}px ${box.right - width}px ${box.bottom - height}px ${-box.left}px`)
    }
    observer?.disconnect()
    observer = new IntersectionObserver(look, { rootMargin: frame ?? '0px', threshold: 0.5 })
    observer.observe(button)
  }
  watch()
  button.addEventListener('click', (event) => {
    const box = button.getBoundingClientRect()
    const isThere = place && Math.abs(box.x - place.x) < box.width / 2 && Math.abs(box.y - place.y) < box.height / 2
    if (!isThere) {
      // It has moved since the last frame, or less than half of it is in view. The next tap counts.
      place = box
      since = event.timeStamp
    }
    if (!event.detail || event.timeStamp - Math.max(since, lastClosing) > REACTION) return
    event.stopPropagation()
    instead?.()
  })
  return () => observer?.disconnect()
}
