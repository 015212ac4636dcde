import type { Unsubscribe } from '#/state/notifier'
import { Ongoing } from '#/state/ongoing'
import { watchVisibility } from '#/utils/watch_visibility'

/**
 * True while a full-screen effect plays, or while the user waits for that of their own gift. Pop-ups wait for its end.
 */
export const isEffectPlayingProvider = Ongoing.provider('isEffectPlayingProvider', { keepAlive: true })

/** Delays pop-ups while a view is visible. Call the returned function when the view is removed. */
export function holdPopUps(view: Element): Unsubscribe {
  let end = () => {}
  const unwatch = watchVisibility(view, (isSeen) => {
    end()
    end = isSeen ? isEffectPlayingProvider().begin() : () => {}
  })
  return () => {
    unwatch()
    end()
  }
}
