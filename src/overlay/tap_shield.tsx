import { useEffect } from 'react'
import { createPortal } from 'react-dom'
import { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'

/** Largest distance between two taps in the same place, in pixels. */
const SAME_PLACE = 40

/** Swallows taps for some milliseconds after it was raised. Taps in the same place as the last one raise it again. */
class Shield extends Notifier<boolean> {
  #timer: ReturnType<typeof setTimeout> | undefined

  constructor(readonly milliseconds: number) {
    super(false)
  }

  raise(): void {
    this.state = true
    clearTimeout(this.#timer)
    this.#timer = setTimeout(() => this.lower(), this.milliseconds)
  }

  lower(): void {
    this.state = false
  }
}
/** Milliseconds that users need to notice a new view. */
const REACTION = 450
const wholeScreen = new Shield(REACTION)
const placeOfLastTap = new Shield(700)

/** The last tap that no shield has swallowed. */
let lastTap = { x: 0, y: 0, time: -Infinity, isOnDialog: false }
/** The time when a dialog was last closed, as in `performance.now()`. */
export let lastClosing = 0

/**
 * Swallows all taps for 450 ms. Call it when a page or dialog opens, or when the loading view closes: taps at that
 * moment were aimed at the previous view.
 */
export const raiseTapShield = () => wholeScreen.raise()

/**
 * Swallows taps that were aimed at a dialog. Call it when one closes. If the user has just closed it by a button, they
 * may go on tapping there: that place is covered until they have paused for 700 ms. After a tap beside the dialog,
 * nothing is covered. A dialog that closes without a tap takes the user by surprise, so all taps are swallowed.
 */
export function shieldClosedDialog(): void {
  lastClosing = performance.now()
  if (performance.now() - lastTap.time > REACTION) raiseTapShield()
  if (lastTap.isOnDialog) placeOfLastTap.raise()
}

function followTaps(): () => void {
  const follow = ({ target, clientX: x, clientY: y }: PointerEvent) => {
    const raised = [wholeScreen, placeOfLastTap].filter(({ state }) => state)
    if (raised.length && Math.hypot(x - lastTap.x, y - lastTap.y) < SAME_PLACE) {
      for (const shield of raised) shield.raise()
    } else if (!wholeScreen.state) {
      placeOfLastTap.lower()
      const isOnDialog = !!(target as Element).closest('[role=dialog], [role=status]')
      lastTap = { x, y, time: performance.now(), isOnDialog }
    }
  }
  addEventListener('pointerdown', follow, true)
  return () => removeEventListener('pointerdown', follow, true)
}

/** Keeps the focus where it is when a shield swallows a tap. Otherwise, the phone's keyboard would close. */
function keepFocus(): () => void {
  const keep = (event: MouseEvent) => (event.target as Element).closest('[data-untouchable]') && event.preventDefault()
  addEventListener('mousedown', keep, true)
  return () => removeEventListener('mousedown', keep, true)
}

/** The invisible layers that swallow the taps. They cover the pages and dialogs. */
export function TapShields() {
  useEffect(followTaps, [])
  useEffect(keepFocus, [])
  const style = { left: lastTap.x, top: lastTap.y, width: 2 * SAME_PLACE, height: 2 * SAME_PLACE }
  const disc = <div aria-hidden data-untouchable className="fixed -translate-1/2 rounded-full" style={style} />
  return (
    <>
      {useWatch(wholeScreen) && <div aria-hidden data-untouchable className="absolute inset-0" />}
      {useWatch(placeOfLastTap) && createPortal(disc, document.body)}
    </>
  )
}
