import { formatClock } from '#/extension/ex_int'
import { StateObject } from '#/state/state_object'
import { serverNow } from '#/utils/server_clock'

/** Hours, minutes and seconds until a grade expires, without the full days. Empty if it has expired. */
export class AristocracyExpirationCountdown extends StateObject<string> {
  /** @param remainTime when the grade expires, in seconds since the epoch */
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
