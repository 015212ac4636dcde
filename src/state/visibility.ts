import { createContext, use, useSyncExternalStore } from 'react'
import type { Unsubscribe } from './notifier'

/** False for views in a page that another page covers. */
export const VisibilityContext = createContext(true)

/** Calls back whenever the application's window is hidden or shown again. */
export function watchWindowVisibility(listener: () => void): Unsubscribe {
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}

/** True while the view's page is on top and the window is visible. */
export function useIsVisible(): boolean {
  const isHidden = useSyncExternalStore(watchWindowVisibility, () => document.hidden)
  return use(VisibilityContext) && !isHidden
}
