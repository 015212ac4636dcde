import type { End } from '#/state/notifier'
import { pause } from './wait'

/** Tells whether a view can be seen, now and at every change. While the application is in the background, none can. */
export function watchSight(view: Element, hear: (isSeen: boolean) => void): End {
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
export function watchNearness(view: Element, hear: (isNear: boolean) => void): End {
  const tell = (event: Event) => hear(!(event as ContentVisibilityAutoStateChangeEvent).skipped)
  view.addEventListener('contentvisibilityautostatechange', tell)
  return () => view.removeEventListener('contentvisibilityautostatechange', tell)
}

/** Settles when a view has been in sight for so many milliseconds, or with the signal. */
export async function untilSeen(view: Element, signal: AbortSignal, patience?: number): Promise<void> {
  let unwatch = () => {}
  const sight = new Promise<void>((end) => {
    let timer = 0
    unwatch = watchSight(view, (isSeen) => {
      clearTimeout(timer)
      if (isSeen) timer = window.setTimeout(end, patience)
    })
  })
  await Promise.race([sight, pause(signal)])
  unwatch()
}
