import { createContext, use, useSyncExternalStore } from 'react'
import type { End } from './notifier'

/** Whether the page of a view lies uncovered. */
export const SightContext = createContext(true)

/** Calls back whenever the window is hidden or shown again. */
export function watchScreen(hear: () => void): End {
  document.addEventListener('visibilitychange', hear)
  return () => document.removeEventListener('visibilitychange', hear)
}

/** Whether a view can be seen: its page isn't covered, nor the application in the background. */
export function useIsInSight(): boolean {
  const isHidden = useSyncExternalStore(watchScreen, () => document.hidden)
  return use(SightContext) && !isHidden
}
