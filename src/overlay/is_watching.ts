import type { Unsubscribe } from '#/state/notifier'
import { Ongoing } from '#/state/ongoing'
import { watchVisibility } from '#/utils/watch_visibility'

/** True while the user sees a film that fills the screen, or waits for that of their own gift. Pop-ups wait, too. */
export const isWatchingProvider = Ongoing.provider('isWatchingProvider', { keepAlive: true })

/** Makes pop-ups wait while a view is in sight, until the result is called. */
export function holdPopUps(view: Element): Unsubscribe {
  let end = () => {}
  const unwatch = watchVisibility(view, (isSeen) => {
    end()
    end = isSeen ? isWatchingProvider().begin() : () => {}
  })
  return () => {
    unwatch()
    end()
  }
}
