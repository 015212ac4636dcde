import type { KeyboardEvent, MouseEvent } from 'react'
import { showToast } from './vomo_toast'

/** Limits how many taps are accepted in a period. The first tap starts the period. */
export class TapLimit {
  #start = Number.NEGATIVE_INFINITY
  #taps = 0

  constructor(
    readonly taps: number,
    readonly milliseconds: number,
  ) {}

  canClick(): boolean {
    const now = performance.now()
    if (now - this.#start >= this.milliseconds) {
      this.#start = now
      this.#taps = 0
    }
    return ++this.#taps <= this.taps
  }
}

/** Accepts one tap per second. All callers share this limit. */
export const VomoPreventFastClick = new TapLimit(1, 1000)

interface Options {
  /** Highest number of taps that the element accepts within a period, and the length of the period in milliseconds. */
  limit?: [taps: number, milliseconds: number]
  /** Text of the toast after a tap that wasn't accepted. Without it, such a tap does nothing. */
  tip?: string
}
/**
 * Options for `tap`: accept only one tap per second. Use them for actions that cost something, so that a double tap
 * doesn't pay twice.
 */
export const ONCE_A_SECOND: Options = { limit: [1, 1000] }

const limits = new WeakMap<Element, TapLimit>()

/**
 * Returns props that make any element a button: `<div {...tap(enterRoom)}>`. Of nested buttons, only the innermost
 * reacts.
 */
export const tap = <E extends HTMLElement>(onTap: (event: MouseEvent<E>) => void, { limit, tip }: Options = {}) => ({
  role: 'button',
  tabIndex: 0,
  onClick(event: MouseEvent<E>) {
    const { target, currentTarget: box } = event
    const innermost = (target as Element).closest('a, button, input, textarea, label, [role=button]')
    if (innermost !== box && box.contains(innermost)) return
    if (limit && !limits.has(box)) limits.set(box, new TapLimit(...limit))
    if (limits.get(box)?.canClick() ?? true) onTap(event)
    else if (tip) showToast(tip)
  },
  onKeyDown(event: KeyboardEvent<E>) {
    const { key, target, currentTarget: box } = event
    if (target !== box || box.tagName === 'BUTTON' || (key !== 'Enter' && key !== ' ')) return
    event.preventDefault()
    box.click()
  },
})
