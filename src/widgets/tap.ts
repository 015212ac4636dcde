import type { KeyboardEvent, MouseEvent } from 'react'
import { showToast } from './vomo_toast'

/** Lets a number of taps pass in each period, which begins with the first of them. */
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

/** One tap a second for all who ask. */
export const VomoPreventFastClick = new TapLimit(1, 1000)

interface Options {
  /** How many taps pass within how many milliseconds. */
  limit?: [taps: number, milliseconds: number]
  /** What the user hears of a tap that didn't pass. */
  tip?: string
}
/** For what costs: a second tap within a second was none. */
export const ONCE_A_SECOND: Options = { limit: [1, 1000] }

const limits = new WeakMap<Element, TapLimit>()

/** Makes any element a button: `<div {...tap(enterRoom)}>`. Of several that lie in each other, the innermost takes the tap. */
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
