import { StateObject } from '../../../../../state/state_object'
import { twoDigits } from '../../../../../utils/numbers'
import { serverNow } from '../../../../../utils/server_clock'

/** The hours, minutes and seconds until a grade expires; empty when none are left. */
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
    if (seconds < 0) return ''
    return [(seconds / 3600) % 24, (seconds / 60) % 60, seconds % 60].map(twoDigits).join(':')
  }
}
export const aristocracyExpirationCountdownProvider = AristocracyExpirationCountdown.provider(
  'aristocracyExpirationCountdownProvider',
)
