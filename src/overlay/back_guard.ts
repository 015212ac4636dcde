import { createContext, use, useLayoutEffect } from 'react'

/** What the back key closes: a page or a dialog. */
export interface Closable {
  /** Takes the key instead. */
  onBack?: (() => void) | undefined
}
export const ClosableContext = createContext<Closable>({})

/** While `onBack` is a function, the back key calls it and leaves the page or dialog open that the view stands in. */
export function useBackGuard(onBack: (() => void) | false): void {
  const closable = use(ClosableContext)
  useLayoutEffect(() => {
    if (!onBack) return
    closable.onBack = onBack
    return () => {
      closable.onBack = undefined
    }
  })
}
