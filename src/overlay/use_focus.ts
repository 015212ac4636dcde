import { type RefObject, useLayoutEffect, useState } from 'react'

/**
 * Has a page or a dialog take the focus when it comes, and give it back when it leaves. What is covered is inert or not
 * drawn, so it gets none. A notice leaves the focus alone.
 */
export function useFocus(
  box: RefObject<HTMLElement | null>,
  {
    id,
    leaving = false,
    isNotice = false,
  }: { id: unknown; leaving?: boolean | undefined; isNotice?: boolean | undefined },
): void {
  const [opener] = useState(() => document.activeElement as HTMLElement | null)
  useLayoutEffect(() => {
    const hasFocus = box.current!.contains(document.activeElement)
    if (leaving ? hasFocus || !isNotice : !hasFocus && !isNotice)
      (leaving ? opener : box.current)?.focus({ preventScroll: true })
  }, [box, id, leaving, isNotice, opener])
}
