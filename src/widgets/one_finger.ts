import type { PointerEvent } from 'react'

/** Distance that a finger or mouse must move until it counts as a drag, in pixels. Below it, the touch is a tap. */
export const TAP_SLOP = 8

type PointerListener = (event: PointerEvent<HTMLElement>) => void

/**
 * Returns event handlers that follow one finger, or a mouse with its main button: `<div {...oneFinger(down, move,
 * up)}>`. `move` is also called while a mouse hovers without a pressed button. `cancel` is called if the browser takes
 * over the touch, or if a pressed mouse leaves the element while it isn't captured.
 */
export function oneFinger(down: PointerListener, move: PointerListener, up: PointerListener, cancel = up) {
  const first = (listener: PointerListener) => (event: PointerEvent<HTMLElement>) => event.isPrimary && listener(event)
  return {
    onPointerDown: first((event) => event.button || down(event)),
    onPointerLeave: first((event) => event.buttons && cancel(event)),
    onPointerMove: first(move),
    onPointerUp: first(up),
    onPointerCancel: first(cancel),
  }
}
