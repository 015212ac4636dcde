import { isNative } from './native'

/** Key in the session storage. It is set while a window reloads because a newer one has replaced it. */
const REPLACED_KEY = 'vomo.is_left'

/**
 * Allows the application to run in one window of a browser only, the newest: all windows share one login, and the
 * servers accept only one connection for it. An older window reloads, and then offers a button to continue there.
 */
export const oneWindow = {
  /**
   * True from the moment when a newer window replaces this one until this one has reloaded. Events from the servers
   * must be ignored then.
   */
  isReplaced: false,

  /**
   * Returns false if this window has reloaded because a newer one has replaced it. Otherwise waits until the window is
   * visible, replaces all other windows, and returns true.
   */
  async enter(): Promise<boolean> {
    if (isNative) return true
    if (takeReplacedMark()) return false
    if (document.hidden) await new Promise((end) => document.addEventListener('visibilitychange', end, { once: true }))
    navigator.locks?.request('vomo', { steal: true }, () => new Promise(() => {})).catch(stopAndReload)
    return true
  },

  /**
   * For an older window, in which the application has stopped. Reloads it when the user comes to it and the newer
   * window has been closed, so that the application runs here again. It doesn't do this in the background, since the
   * newer window may only be reloading.
   */
  continueWhenAlone(): void {
    const reloadIfAlone = () => {
      const signal = AbortSignal.timeout(1000) // a window that is closing may keep its lock for a moment
      if (!document.hidden) navigator.locks.request('vomo', { signal }, () => location.reload()).catch(() => {})
    }
    addEventListener('visibilitychange', reloadIfAlone)
    addEventListener('focus', reloadIfAlone)
  },
}

/**
 * Returns whether this window has reloaded because a newer one has replaced it. Also deletes the mark, so that the
 * application runs here again after the next reload.
 */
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
