import { isNative } from './native'

/** Key in the session storage. It is set while a window reloads because a newer one has replaced it. */
const REPLACED_KEY = 'vomo.is_left'

/**
 * All windows of a browser share one login, but the servers accept only one connection for it. So the application runs
 * in the newest window only. The older ones reload, and then show a page that says so.
 */
export const oneWindow = {
  /** Whether a newer window has replaced this one. Events from the servers must be ignored then. */
  isReplaced: false,

  /** Returns false if a newer window has replaced this one. Otherwise waits until the user looks at this window. */
  async enter(): Promise<boolean> {
    if (isNative) return true
    if (takeReplacedMark()) return false
    if (document.hidden) await new Promise((end) => document.addEventListener('visibilitychange', end, { once: true }))
    navigator.locks?.request('vomo', { steal: true }, () => new Promise(() => {})).catch(stopAndReload)
    return true
  },
}

/** Returns whether a newer window has replaced this one. After another reload, the application may run here again. */
function takeReplacedMark(): boolean {
  try {
    const wasLeft = sessionStorage.getItem(REPLACED_KEY) !== null
    sessionStorage.removeItem(REPLACED_KEY)
    return wasLeft
  } catch {
    return false // without storage, each window has its own login
  }
}

function stopAndReload({ name }: Error) {
  if (name !== 'AbortError') return // the browser supports no locks
  oneWindow.isReplaced = true
  sessionStorage.setItem(REPLACED_KEY, '')
  location.reload()
}
