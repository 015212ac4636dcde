import { type ComponentProps, useEffect } from 'react'
import { createPortal } from 'react-dom'
import { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'

// A tap counts only for what the user could see when they decided to tap. Shields swallow taps that were aimed at the
// previous view. Buttons that spend something also use `ignoreStrayTaps`, because they can appear or move at any time.

/** Milliseconds that users need to notice a change and to react to it. */
export const REACTION = 450
/** Largest distance between two taps in the same place, in pixels. */
const SAME_PLACE = 40

/** Swallows taps for `milliseconds` after it was raised. Each further tap in the place of `lastTap` raises it again. */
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
const wholeScreen = new Shield(REACTION)
const placeOfLastTap = new Shield(700)

/** The last tap that no shield has swallowed. */
let lastTap = { x: 0, y: 0, time: -Infinity, isOnDialog: false }
/** The time when a dialog was last closed, as in `performance.now()`. */
export let lastClosing = -Infinity

/**
 * Swallows all taps for 450 ms. Call it when a page or dialog opens, or when the loading view closes: after an action,
 * other rows of a list may be under the finger.
 */
export const raiseTapShield = () => wholeScreen.raise()

/**
 * Swallows taps that were aimed at a dialog. Call it when one closes. If the user has just closed it by a button, they
 * may go on tapping there: that place is covered until they have paused for 700 ms. After a tap beside the dialog,
 * nothing is covered. A dialog that closes without a tap takes the user by surprise, so all taps are swallowed.
 */
export function shieldClosedDialog(): void {
  lastClosing = performance.now()
  if (lastClosing - lastTap.time > REACTION) raiseTapShield()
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

/** Invisible layer that swallows taps. The focus stays where it is: otherwise, the phone's keyboard would close. */
export const Untouchable = (props: ComponentProps<'div'>) => (
  // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus
  <div aria-hidden data-untouchable onMouseDown={(event) => event.preventDefault()} {...props} />
)

/** The raised shields. They cover the pages and dialogs. */
export function TapShields() {
  useEffect(followTaps, [])
  const style = { left: lastTap.x, top: lastTap.y, width: 2 * SAME_PLACE, height: 2 * SAME_PLACE }
  const disc = <Untouchable className="fixed -translate-1/2 rounded-full" style={style} />
  return (
    <>
      {useWatch(wholeScreen) && <Untouchable className="absolute inset-0" />}
      {useWatch(placeOfLastTap) && createPortal(disc, document.body)}
    </>
  )
}
