import { type RefObject, useLayoutEffect, useState } from 'react'
import { wait } from '#/utils/wait'

/** Longest time in milliseconds for which a view waits for its pictures. */
const MAX_WAIT = 3000

/**
 * Returns true until the pictures from `find` have loaded. Hide the view meanwhile if its texts may be unreadable without
 * them. Returns false after 3 seconds, and if a picture can't be loaded. `id` identifies the content of the view: when it
 * changes, the hook looks for pictures again.
 */
export function useIsLoadingPictures(find: () => readonly HTMLImageElement[], id: unknown): boolean {
  const [loadingId, setLoadingId] = useState<unknown>()
  useLayoutEffect(() => {
    const missing = find().filter(({ complete }) => !complete)
    if (!missing.length) return
    setLoadingId(id)
    for (const picture of missing) picture.loading = 'eager' // they are requested before the view's other pictures
    const loaded = Promise.allSettled(missing.map((picture) => picture.decode()))
    void Promise.race([loaded, wait(MAX_WAIT)]).then(() => setLoadingId((now: unknown) => (now === id ? null : now)))
  }, [id])
  return loadingId === id
}

/** Returns the pictures behind the content. Only pictures that ship with the application. */
const backgroundsIn = (box: HTMLElement) =>
  [...box.querySelectorAll<HTMLImageElement>('img[src^="assets/"]')].filter(
    (picture) => Number(getComputedStyle(picture).zIndex) < 0,
  )

/**
 * Hides a dialog while a picture behind its texts hasn't loaded yet, and then returns true. The animations in it start
 * when it appears. Notices don't wait, since they are shown only for some seconds.
 */
export function useHiddenUntilLoaded(
  box: RefObject<HTMLElement | null>,
  { id, isNotice }: { id: unknown; isNotice: boolean | undefined },
): boolean {
  const isHidden = useIsLoadingPictures(() => (isNotice ? [] : backgroundsIn(box.current!)), id)
  useLayoutEffect(() => {
    if (!isHidden) return
    const animations = box.current!.getAnimations({ subtree: true })
    for (const animation of animations) animation.pause()
    const cover = box.current!.animate({ opacity: 0 }, { fill: 'forwards' }) // unlike `visibility`, it keeps the focus
    return () => {
      cover.cancel()
      for (const animation of animations) if (animation.playState === 'paused') animation.play()
    }
  }, [box, isHidden])
  return isHidden
}
