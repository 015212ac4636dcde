import { TAP_SLOP } from './one_finger'

/** The row around an element that is wider than its place, unless it moves by pages. */
function rowAround(element: Element | null): Element | null {
  if (!element) return null
  const { overflowX, scrollSnapType } = getComputedStyle(element)
  const isRow = element.scrollWidth > element.clientWidth && overflowX === 'auto' && scrollSnapType === 'none'
  return isRow ? element : rowAround(element.parentElement)
}

/** Lets a mouse draw rows that are wider than the screen, as a finger does. */
export function drawRows(): () => void {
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
    // What lies under the mouse in the end wasn't clicked.
    addEventListener('click', (event) => isDrawn && event.stopPropagation(), { signal, capture: true })
    for (const type of ['pointerup', 'pointercancel'])
      addEventListener(type, () => setTimeout(() => end.abort()), { signal })
  }
  addEventListener('pointerdown', down)
  return () => removeEventListener('pointerdown', down)
}
