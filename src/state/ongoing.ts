import type { Unsubscribe } from './notifier'
import { StateObject } from './state_object'

/**
 * True while at least one activity is running. Each `begin()` starts an activity, and the function that it returns ends
 * it.
 */
export class Ongoing extends StateObject<boolean> {
  #reasons = new Set<object>()

  /** Activities also go on when the state is rebuilt for another user. */
  build(): boolean {
    return this.#reasons.size > 0
  }

  /**
   * Starts an activity, which makes the state true. Call the returned function to end it. The state becomes false when
   * the last activity has ended.
   */
  begin(): Unsubscribe {
    const reason = {}
    this.#reasons.add(reason)
    this.state = true
    return () => {
      this.#reasons.delete(reason)
      this.state = this.#reasons.size > 0
    }
  }
}
