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
const wholeScreen = new Shield(450)
const placeOfLastTap = new Shield(700)

/** The last tap that no shield has swallowed. */
let lastTap = { x: 0, y: 0, isOnDialog: false }

/**
 * Swallows all taps for 450 ms. Call it when a page or dialog opens, or when the loading view closes: taps at that
 * moment were aimed at the previous view.
 */
export const raiseTapShield = () => wholeScreen.raise()

/**
 * Swallows taps in the place of the last one, until the user has paused there for 700 ms. Call it when a dialog closes:
 * they may go on tapping where its button was. Does nothing if they have tapped beside the dialog.
 */
export function shieldLastTap(): void {
  if (lastTap.isOnDialog) placeOfLastTap.raise()
}

function followTaps(): () => void {
  const follow = ({ target, clientX: x, clientY: y }: PointerEvent) => {
    const raised = [wholeScreen, placeOfLastTap].filter(({ state }) => state)
    if (raised.length && Math.hypot(x - lastTap.x, y - lastTap.y) < SAME_PLACE) {
      for (const shield of raised) shield.raise()
    } else if (!wholeScreen.state) {
      placeOfLastTap.lower()
      lastTap = { x, y, isOnDialog: !!(target as Element).closest('[role=dialog], [role=status]') }
    }
  }
  addEventListener('pointerdown', follow, true)
  return () => removeEventListener('pointerdown', follow, true)
}

/** The invisible layers that swallow the taps. They cover the pages and dialogs. */
export function TapShields() {
  useEffect(followTaps, [])
  const style = { left: lastTap.x, top: lastTap.y, width: 2 * SAME_PLACE, height: 2 * SAME_PLACE }
  const disc = <div aria-hidden data-untouchable className="fixed -translate-1/2 rounded-full" style={style} />
  return (
    <>
      {useWatch(wholeScreen) && <div aria-hidden data-untouchable className="absolute inset-0" />}
      {useWatch(placeOfLastTap) && createPortal(disc, document.body)}
    </>
  )
}
