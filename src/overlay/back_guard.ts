import { createContext, use, useLayoutEffect } from 'react'

/** A page or dialog. It can handle the back key itself, by `useBackGuard`. */
export interface Closable {
  /** Called for the back key. If undefined, the back key closes the page or dialog. */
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
