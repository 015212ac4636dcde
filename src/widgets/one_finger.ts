import type { PointerEvent } from 'react'

/** Pixels that a finger may move in a tap. With more of them, it draws. */
export const TAP_SLOP = 8

type Hear = (event: PointerEvent<HTMLElement>) => void

/**
 * Follows a finger over an element, or a mouse with its main button: `<div {...oneFinger(down, move, up)}>`. Other fingers
 * that join it change nothing. A mouse that goes away before it is captured has let go: nobody else would say so.
 */
export function oneFinger(down: Hear, move: Hear, up: Hear, cancel = up) {
  const first = (hear: Hear) => (event: PointerEvent<HTMLElement>) => event.isPrimary && hear(event)
  return {
    onPointerDown: first((event) => event.button || down(event)),
    onPointerLeave: first((event) => event.buttons && cancel(event)),
    onPointerMove: first(move),
    onPointerUp: first(up),
    onPointerCancel: first(cancel),
  }
}
