import { formatClock } from '#/extension/ex_int'
import { StateObject } from '#/state/state_object'
import { serverNow } from '#/utils/server_clock'

/**
 * Countdown until a noble grade expires, such as "05:12:59". `days` has the full days. Empty if the grade has expired.
 */
export class AristocracyExpirationCountdown extends StateObject<string> {
  /**
   * @param remainTime when the grade expires, in seconds since the epoch, or 0 for a grade that the user doesn't hold
   */
  constructor(readonly remainTime: number) {
    super()
  }

  build(): string {
    if (this.remainTime <= 0) return ''
    this.every(1000, () => {
      this.state = this.#text
    })
    return this.#text
  }

  get days(): number {
    return Math.floor(Math.max(0, this.#seconds) / 86_400)
  }

  get #seconds(): number {
    return Math.round(this.remainTime - serverNow() / 1000)
  }

  get #text(): string {
    const seconds = this.#seconds
    return seconds < 0 ? '' : formatClock(seconds % 86_400)
  }
}
export const aristocracyExpirationCountdownProvider = AristocracyExpirationCountdown.provider(
  'aristocracyExpirationCountdownProvider',
)
