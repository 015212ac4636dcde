import type { End } from '#/state/notifier'
import { StateObject } from '#/state/state_object'

/** Whether anything that has begun goes on. */
class Ongoing extends StateObject<boolean> {
  #reasons = new Set<object>()

  build(): boolean {
    return false
  }

  /** From now on, until the result is called. */
  begin(): End {
    const reason = {}
    this.#reasons.add(reason)
    this.state = true
    return () => {
      this.#reasons.delete(reason)
      this.state = this.#reasons.size > 0
    }
  }
}

/** Whether the user is busy giving gifts. Badges that he wins and lucky bags that he may open show when he has ended. */
export const isGivingProvider = Ongoing.provider('isGivingProvider', { keepAlive: true })

/** Whether he sees a film of a gift, a rocket or the like, or waits for that of his own gift. */
export const isWatchingProvider = Ongoing.provider('isWatchingProvider', { keepAlive: true })
