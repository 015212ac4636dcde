import { createContext, use, useLayoutEffect } from 'react'

/** A page or a dialog. The back key closes it. */
export interface Closable {
  /** The back key calls this instead of closing it. */
  onBack?: (() => void) | undefined
}
export const ClosableContext = createContext<Closable>({})

/** While `onBack` is a function, the back key calls it, and the page or dialog around this view stays open. */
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
