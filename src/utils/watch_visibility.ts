import type { Unsubscribe } from '#/state/notifier'
import { untilOnline, waitUnlessAborted } from './wait'

/** Tells whether a view can be seen, now and at every change. While the application is in the background, none can. */
export function watchVisibility(view: Element, hear: (isSeen: boolean) => void): Unsubscribe {
  let isOnPage = false
  const tell = () => hear(isOnPage && !document.hidden)
  const observer = new IntersectionObserver((changes) => {
    isOnPage = changes.at(-1)!.isIntersecting
    tell()
  })
  observer.observe(view)
  document.addEventListener('visibilitychange', tell)
  return () => {
    observer.disconnect()
    document.removeEventListener('visibilitychange', tell)
  }
}

/** Tells whether a view with `content-visibility: auto` is near the screen: before its first frame, and at every change. */
export function watchNearScreen(view: Element, hear: (isNear: boolean) => void): Unsubscribe {
  if (!('ContentVisibilityAutoStateChangeEvent' in window)) {
    // Safari before 18
    const observer = new IntersectionObserver((changes) => hear(changes.at(-1)!.isIntersecting), { rootMargin: '100%' })
    observer.observe(view)
    return () => observer.disconnect()
  }
  const tell = (event: Event) => hear(!(event as ContentVisibilityAutoStateChangeEvent).skipped)
  view.addEventListener('contentvisibilityautostatechange', tell)
  return () => view.removeEventListener('contentvisibilityautostatechange', tell)
}

/** Settles when a view has been in sight for so many milliseconds, or with the signal. */
export async function untilVisible(view: Element, signal: AbortSignal, patience?: number): Promise<void> {
  let unwatch = () => {}
  const sight = new Promise<void>((end) => {
    let timer = 0
    unwatch = watchVisibility(view, (isSeen) => {
      clearTimeout(timer)
      if (isSeen) timer = window.setTimeout(end, patience)
    })
  })
  await Promise.race([sight, waitUnlessAborted(signal)])
  unwatch()
}

/**
 * Tries again what has failed, after 5 seconds and then ever more seldom, or when the phone is back online; while the
 * view can be seen, if there is one. Whether it has worked in the end.
 */
export async function retryWhileVisible(
  view: Element | null,
  signal: AbortSignal,
  attempt: () => Promise<boolean>,
): Promise<boolean> {
  for (let gap = 5000; gap < 1_000_000; gap *= 3) {
    await Promise.race([waitUnlessAborted(signal, gap), untilOnline(signal)])
    if (view && !signal.aborted) await untilVisible(view, signal)
    if (signal.aborted) return false
    if (await attempt()) return !signal.aborted
  }
  return false
}
