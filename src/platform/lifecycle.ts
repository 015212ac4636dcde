import type { Unsubscribe } from '#/state/notifier'

export type AppLifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached'

export interface Lifecycle {
  /** Reports each step when the application goes to the background, returns or closes. */
  listen(listener: (state: AppLifecycleState) => void): Unsubscribe
  /** Calls back when the user returns from another window, if this one stayed visible: `listen` reports nothing then. */
  onFocus(listener: () => void): Unsubscribe
}

export const lifecycle: Lifecycle = {
  listen(listener) {
    const end = new AbortController()
    const { signal } = end
    const onVisibility = () => {
      const steps = document.hidden ? (['inactive', 'hidden', 'paused'] as const) : (['resumed'] as const)
      steps.forEach(listener)
    }
    document.addEventListener('visibilitychange', onVisibility, { signal })
    addEventListener('pagehide', () => listener('detached'), { signal })
    return () => end.abort()
  },

  onFocus(listener) {
    const end = new AbortController()
    const { signal } = end
    let isAway = false
    const leave = () => {
      isAway = !document.hasFocus() // still true if the focus has only moved into a frame of this page
    }
    const enter = () => {
      if (isAway) listener()
      isAway = false
    }
    const hide = () => {
      isAway = false
    }
    addEventListener('blur', leave, { signal })
    addEventListener('focus', enter, { signal })
    document.addEventListener('visibilitychange', hide, { signal })
    return () => end.abort()
  },
}
