import { type RefObject, useLayoutEffect, useState } from 'react'
import { hideUntilLoaded } from '#/utils/motion'

/** Returns the pictures behind the content that haven't loaded yet. Only pictures that ship with the application. */
const missingGrounds = (box: HTMLElement) =>
  [...box.querySelectorAll<HTMLImageElement>('img[src^="assets/"]')].filter(
    (picture) => !picture.complete && Number(getComputedStyle(picture).zIndex) < 0,
  )

/**
 * Hides a new dialog until the pictures behind its texts have loaded, because the texts may be unreadable without them.
 * The animations in the dialog start when it appears. Returns true while it is hidden. Notices don't wait, since they
 * are shown only for some seconds. `id` identifies the content.
 */
export function useGrounds(
  box: RefObject<HTMLElement | null>,
  { id, isNotice }: { id: unknown; isNotice: boolean | undefined },
): boolean {
  const [isHidden, setHidden] = useState(false)
  useLayoutEffect(() => {
    const missing = isNotice ? [] : missingGrounds(box.current!)
    if (!missing.length) return
    const animations = box.current!.getAnimations({ subtree: true })
    for (const animation of animations) animation.pause()
    setHidden(true)
    const show = () => {
      setHidden(false)
      for (const animation of animations) if (animation.playState === 'paused') animation.play()
    }
    return hideUntilLoaded(box.current!, missing, { opacity: [0, 0] }, show)
  }, [box, id, isNotice])
  return isHidden
}
