import { createContext, use, useSyncExternalStore } from 'react'

/** Whether the page of a view lies uncovered. */
export const SightContext = createContext(true)

function watchScreen(hear: () => void) {
  document.addEventListener('visibilitychange', hear)
  return () => document.removeEventListener('visibilitychange', hear)
}

/** Whether a view can be seen: its page isn't covered, nor the application in the background. */
export function useIsInSight(): boolean {
  const isHidden = useSyncExternalStore(watchScreen, () => document.hidden)
  return use(SightContext) && !isHidden
}
