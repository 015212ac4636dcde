import type { Unsubscribe } from './notifier'
import { StateObject } from './state_object'

/** True while anything that has begun isn't over. */
export class Ongoing extends StateObject<boolean> {
  #reasons = new Set<object>()

  build(): boolean {
    return false
  }

  /** Lasts until the result is called. */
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
