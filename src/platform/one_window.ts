import { isNative } from './native'

/** Key in the session storage. It is set while a window reloads because a newer one has replaced it. */
const LEFT = 'vomo.is_left'

/**
 * All windows of a browser share one login, but the servers accept only one connection for it. So the application runs
 * in the newest window only. The older ones reload, and then show a page that says so.
 */
export const oneWindow = {
  /** Whether a newer window has replaced this one. Events from the servers must be ignored then. */
  isLeft: false,

  /** Returns false if a newer window has replaced this one. Otherwise waits until the user looks at this window. */
  async enter(): Promise<boolean> {
    if (isNative) return true
    if (takeMark()) return false
    if (document.hidden) await new Promise((end) => document.addEventListener('visibilitychange', end, { once: true }))
    navigator.locks?.request('vomo', { steal: true }, () => new Promise(() => {})).catch(leave)
    return true
  },
}

/** Returns whether a newer window has replaced this one. After another reload, the application may run here again. */
function takeMark(): boolean {
  try {
    const wasLeft = sessionStorage.getItem(LEFT) !== null
    sessionStorage.removeItem(LEFT)
    return wasLeft
  } catch {
    return false // without storage, each window has its own login
  }
}

function leave({ name }: Error) {
  if (name !== 'AbortError') return // the browser supports no locks
  oneWindow.isLeft = true
  sessionStorage.setItem(LEFT, '')
  location.reload()
}
