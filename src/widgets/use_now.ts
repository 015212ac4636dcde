import { StateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { serverNow } from '#/utils/server_clock'

/** Milliseconds. A full minute begins with a step. */
const STEP = 10_000
const currentStep = () => Math.floor(serverNow() / STEP)

/** Counts the steps of the server's clock. It looks every second, so that it is soon right after the device has slept. */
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
