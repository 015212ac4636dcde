import type { Unsubscribe } from '#/state/notifier'
import { Ongoing } from '#/state/ongoing'
import { watchVisibility } from '#/utils/watch_visibility'

/**
 * True while a full-screen effect is visible, or while the effect of a gift that the user has sent is being downloaded.
 * Pop-ups that the user hasn't asked for wait until it is false, but at most one minute.
 */
export const isEffectPlayingProvider = Ongoing.provider('isEffectPlayingProvider', { keepAlive: true })

/**
 * Call this when a full-screen effect appears: pop-ups wait while `view` is visible. Call the returned function when
 * the effect is removed.
 */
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
