import type { Unsubscribe } from '#/state/notifier'
import { untilOnline, waitUnlessAborted } from './wait'

/**
 * Tells `listener` whether a view is visible, now and after each change. No view is visible while the application is in
 * the background.
 */
export function watchVisibility(view: Element, listener: (isSeen: boolean) => void): Unsubscribe {
  let isOnPage = false
  const tell = () => listener(isOnPage && !document.hidden)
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

/**
 * Tells `listener` whether a view with `content-visibility: auto` is near the screen, before its first frame and after
 * each change.
 */
export function watchNearScreen(view: Element, listener: (isNear: boolean) => void): Unsubscribe {
  if (!('ContentVisibilityAutoStateChangeEvent' in window)) {
    // Safari before version 18 lacks the event.
    const observer = new IntersectionObserver((changes) => listener(changes.at(-1)!.isIntersecting), {
      rootMargin: '100%',
    })
    observer.observe(view)
    return () => observer.disconnect()
  }
  const tell = (event: Event) => listener(!(event as ContentVisibilityAutoStateChangeEvent).skipped)
  view.addEventListener('contentvisibilityautostatechange', tell)
  return () => view.removeEventListener('contentvisibilityautostatechange', tell)
}

/** Resolves when a view has been visible for `duration` milliseconds without a break, or when the signal aborts. */
export async function untilVisible(view: Element, signal: AbortSignal, duration?: number): Promise<void> {
  let unwatch = () => {}
  const sight = new Promise<void>((end) => {
    let timer = 0
    unwatch = watchVisibility(view, (isSeen) => {
      clearTimeout(timer)
      if (isSeen) timer = window.setTimeout(end, duration)
    })
  })
  await Promise.race([sight, waitUnlessAborted(signal)])
  unwatch()
}

/**
 * Repeats a failed `attempt` up to five times: after 5 seconds and then at longer and longer intervals, or as soon as
 * the phone is back online. With a `view`, each attempt waits until that is visible. Resolves with whether one has
 * succeeded.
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
