import type { PointerEvent } from 'react'

/** Pixels that a finger may move in a tap. With more of them, it draws. */
export const TAP_SLOP = 8

type Hear = (event: PointerEvent<HTMLElement>) => void

/** Follows a finger over an element: `<div {...oneFinger(down, move, up)}>`. Those that join it change nothing. */
export function oneFinger(down: Hear, move: Hear, up: Hear, cancel = up) {
  const first = (hear: Hear) => (event: PointerEvent<HTMLElement>) => event.isPrimary && hear(event)
  return {
    onPointerDown: first(down),
    onPointerMove: first(move),
    onPointerUp: first(up),
    onPointerCancel: first(cancel),
  }
}
