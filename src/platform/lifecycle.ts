import type { Unsubscribe } from '#/state/notifier'

export type AppLifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached'

export interface Lifecycle {
  /** Reports each step when the application goes to the background, returns or closes. */
  listen(listener: (state: AppLifecycleState) => void): Unsubscribe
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
}
