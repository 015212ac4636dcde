import { createContext, use, useSyncExternalStore } from 'react'
import type { Unsubscribe } from './notifier'

/** Whether the page of a view lies uncovered. */
export const VisibilityContext = createContext(true)

/** Calls back whenever the window is hidden or shown again. */
export function watchScreen(listener: () => void): Unsubscribe {
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}

/** Whether a view can be seen: its page isn't covered, nor the application in the background. */
export function useIsVisible(): boolean {
  const isHidden = useSyncExternalStore(watchScreen, () => document.hidden)
  return use(VisibilityContext) && !isHidden
}
