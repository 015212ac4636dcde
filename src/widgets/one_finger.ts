import type { PointerEvent } from 'react'

/** Distance up to which a movement still counts as a tap, in pixels. Beyond it, the finger drags. */
export const TAP_SLOP = 8

type PointerListener = (event: PointerEvent<HTMLElement>) => void

/**
 * Returns event handlers that follow one finger over an element, or a mouse with its main button: `<div
 * {...oneFinger(down, move, up)}>`. Further fingers are ignored. If a mouse leaves the element while it isn't captured,
 * `cancel` is called, since `up` would never be.
 */
export function oneFinger(down: PointerListener, move: PointerListener, up: PointerListener, cancel = up) {
  const first = (hear: PointerListener) => (event: PointerEvent<HTMLElement>) => event.isPrimary && hear(event)
  return {
    onPointerDown: first((event) => event.button || down(event)),
    onPointerLeave: first((event) => event.buttons && cancel(event)),
    onPointerMove: first(move),
    onPointerUp: first(up),
    onPointerCancel: first(cancel),
  }
}
