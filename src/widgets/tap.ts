import type { KeyboardEvent, MouseEvent } from 'react'
import { showToast } from './vomo_toast'

/** Limits how many taps are accepted in a period. A period begins with its first tap. */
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

/** Limit of one tap per second, which all callers share. */
export const VomoPreventFastClick = new TapLimit(1, 1000)

interface Options {
  /** Accepts so many taps within so many milliseconds. */
  limit?: [taps: number, milliseconds: number]
  /** Toast for a tap that wasn't accepted. */
  tip?: string
}
/**
 * Ignores further taps for a second. Use it for actions that cost something, so that a double tap doesn't pay twice.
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
