import { StateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { serverNow } from '#/utils/server_clock'

/** Time between two updates, in milliseconds. An update comes at the start of each minute. */
const STEP = 10_000
const currentStep = () => Math.floor(serverNow() / STEP)

/**
 * Counts the intervals of `STEP` on the server's clock. It checks every second, so that it is soon correct after the
 * device has slept.
 */
class Clock extends StateObject<number> {
  build(): number {
    this.every(1000, () => {
      this.state = currentStep()
    })
    return currentStep()
  }
}
const clockProvider = Clock.provider('clockProvider', { ofPhone: true })

/** Returns what `read` makes of the current time, as in "5 minutes ago". The view renders again only when that changes. */
export const useNow = <T extends string | number>(read: () => T): T => useWatch(clockProvider(), read)
