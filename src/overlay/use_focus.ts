import { type RefObject, useLayoutEffect, useState } from 'react'

interface Layer {
  /** Tells its content from what stood in the same place before. */
  id: unknown
  leaving?: boolean | undefined
  /** Leaves the focus where it is. */
  isNotice?: boolean | undefined
}

/** Has a page or a dialog take the focus when it comes, and give it back when it leaves. */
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

/** Gives what has the focus now its focus back later. Who has tapped it sees no ring then, though he has typed meanwhile. */
function rememberFocus(opener: HTMLElement | null): () => void {
  const hadRing = opener?.matches(':focus-visible')
  return () => {
    opener?.focus({ preventScroll: true })
    if (!opener || hadRing || document.activeElement !== opener) return
    opener.style.outline = 'none'
    opener.addEventListener('blur', () => opener.style.removeProperty('outline'), { once: true })
  }
}
