import type { Unsubscribe } from './notifier'
import { StateObject } from './state_object'

/** True while at least one `begin()` hasn't been ended. */
export class Ongoing extends StateObject<boolean> {
  #reasons = new Set<object>()

  build(): boolean {
    return false
  }

  /** Makes the state true until the returned function is called. */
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
