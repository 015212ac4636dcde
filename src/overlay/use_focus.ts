import { type RefObject, useLayoutEffect, useState } from 'react'

interface Layer {
  /** Id of the content. If it changes, the new content gets the focus. */
  id: unknown
  leaving?: boolean | undefined
  /** True for a notice, which doesn't take the focus. */
  isNotice?: boolean | undefined
}

/** Moves the focus into a page or dialog when it opens, and back to where it was when it closes. */
export function useFocus(box: RefObject<HTMLElement | null>, { id, leaving = false, isNotice = false }: Layer): void {
  const [giveBack] = useState(() => rememberFocus(document.activeElement as HTMLElement | null))
  useLayoutEffect(() => {
    const { activeElement: focus, body } = document
    const hasFocus = box.current!.contains(focus)
    if (leaving) {
      const isLost = focus === body || focus?.closest('[inert]')
      if (hasFocus || (isLost && !isNotice)) giveBack()
    } else if (!hasFocus && !isNotice) box.current!.focus({ preventScroll: true })
  }, [box, id, leaving, isNotice, giveBack])
}

/**
 * Returns a function that focuses this element again. If it had no focus ring before, the ring stays hidden: the
 * browser would show one if the user has typed in the dialog.
 */
function rememberFocus(opener: HTMLElement | null): () => void {
  const hadRing = opener?.matches(':focus-visible')
  return () => {
    opener?.focus({ preventScroll: true })
    if (!opener || hadRing || document.activeElement !== opener) return
    opener.style.outline = 'none'
    opener.addEventListener('blur', () => opener.style.removeProperty('outline'), { once: true })
  }
}
