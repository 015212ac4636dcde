import { StateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { serverNow } from '#/utils/server_clock'

/**
 * Time between two updates of texts such as "5 minutes ago", in milliseconds. It divides a minute evenly, so that an
 * update comes at the start of each minute.
 */
const STEP = 10_000
const currentStep = () => Math.floor(serverNow() / STEP)

/**
 * Counts the periods of `STEP` on the server's clock. It checks the time every second, so that it is soon correct after
 * the phone has slept.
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

/**
 * Returns the result of `read`, which depends on the current time, and keeps it up to date. The view renders again only
 * when the result changes.
 */
export const useNow = <T extends string | number>(read: () => T): T => useWatch(clockProvider(), read)
