import { isNative } from './native'

/** Stands in the memory of a window that another one has taken the application from, while it begins anew. */
const LEFT = 'vomo.is_left'

/**
 * The windows of a browser share one login, and the servers let only one of them stay. So the application runs in the
 * window that was opened last; the others begin anew, and then only say so.
 */
export const oneWindow = {
  /** Whether the application has gone on in another window: what servers still tell this one doesn't count. */
  isLeft: false,

  /** Whether the application may run here, as soon as the user has looked at this window. */
  async enter(): Promise<boolean> {
    if (isNative) return true
    if (takeMark()) return false
    if (document.hidden) await new Promise((end) => document.addEventListener('visibilitychange', end, { once: true }))
    navigator.locks?.request('vomo', { steal: true }, () => new Promise(() => {})).catch(leave)
    return true
  },
}

/** Whether the window was left. Who loads the page once more wants it here. */
function takeMark(): boolean {
  try {
    const wasLeft = sessionStorage.getItem(LEFT) !== null
    sessionStorage.removeItem(LEFT)
    return wasLeft
  } catch {
    return false // a browser that stores nothing gives each window a login of its own
  }
}

function leave({ name }: Error) {
  if (name !== 'AbortError') return // the browser keeps no locks, so nobody has taken it
  oneWindow.isLeft = true
  sessionStorage.setItem(LEFT, '')
  location.reload()
}
