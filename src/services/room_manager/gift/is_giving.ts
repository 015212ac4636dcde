import type { End } from '#/state/notifier'
import { StateObject } from '#/state/state_object'

/** Whether the user is busy giving gifts. Badges that he wins and lucky bags that he may open show when he has ended. */
export class IsGiving extends StateObject<boolean> {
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
export const isGivingProvider = IsGiving.provider('isGivingProvider', { keepAlive: true })
