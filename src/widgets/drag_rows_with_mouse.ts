import { TAP_SLOP } from './one_finger'

/**
 * Returns the closest element that scrolls sideways: the given one or one around it. Ignores pagers, which snap to
 * their pages.
 */
function rowAround(element: Element | null): Element | null {
  if (!element) return null
  const { overflowX, scrollSnapType } = getComputedStyle(element)
  const isRow = element.scrollWidth > element.clientWidth && overflowX === 'auto' && scrollSnapType === 'none'
  return isRow ? element : rowAround(element.parentElement)
}

/** Lets the user scroll all horizontal rows by dragging them with a mouse. Returns a function that ends this. */
export function dragRowsWithMouse(): () => void {
  const down = ({ target, pointerType, button, clientX: start }: PointerEvent) => {
    const row = pointerType === 'mouse' && !button && rowAround(target as Element)
    if (!row) return
    const from = row.scrollLeft
    let isDrawn = false
    const end = new AbortController()
    const { signal } = end
    const move = ({ clientX }: PointerEvent) => {
      isDrawn ||= Math.abs(clientX - start) >= TAP_SLOP
      if (isDrawn) row.scrollLeft = from + start - clientX
    }
    addEventListener('pointermove', move, { signal })
    // The browser fires a click at the end of a drag. The user didn't mean one, so it is swallowed.
    addEventListener('click', (event) => isDrawn && event.stopPropagation(), { signal, capture: true })
    for (const type of ['pointerup', 'pointercancel'])
      addEventListener(type, () => setTimeout(() => end.abort()), { signal })
  }
  addEventListener('pointerdown', down)
  return () => removeEventListener('pointerdown', down)
}
