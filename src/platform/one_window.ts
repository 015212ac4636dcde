import { isNative } from './native'

/** The key that marks a window, during its reload, as replaced by a newer one. */
const LEFT = 'vomo.is_left'

/**
 * The windows of a browser share one login, for which the servers accept only one connection. So the application runs
 * in the newest window. The others reload, and then only tell that.
 */
export const oneWindow = {
  /** Whether a newer window has replaced this one. Events from the servers must be ignored then. */
  isLeft: false,

  /** Resolves once the user has looked at this window, with whether the application may run here. */
  async enter(): Promise<boolean> {
    if (isNative) return true
    if (takeMark()) return false
    if (document.hidden) await new Promise((end) => document.addEventListener('visibilitychange', end, { once: true }))
    navigator.locks?.request('vomo', { steal: true }, () => new Promise(() => {})).catch(leave)
    return true
  },
}

/** Whether the window has been replaced. Another reload starts the application here again. */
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
