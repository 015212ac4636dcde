import type { End } from '../state/notifier'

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
