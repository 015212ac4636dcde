import { StateObject } from '../state_object'

/** The hours, minutes and seconds until a grade expires; empty when none are left. */
export class AristocracyExpirationCountdown extends StateObject<string> {
  #seconds = 0

  /** @param remainTime when the grade expires, in seconds since the epoch */
  constructor(readonly remainTime: number) {
    super()
  }

  build(): string {
    this.#seconds = Math.max(0, Math.floor(this.remainTime - Date.now() / 1000))
    if (this.remainTime > 0)
      this.every(1000, () => {
        this.state = this.#seconds ? format(--this.#seconds) : ''
      })
    return this.#seconds ? format(this.#seconds) : ''
  }

  get days(): number {
    return Math.floor(this.#seconds / 86400)
  }
}
export const aristocracyExpirationCountdownProvider = AristocracyExpirationCountdown.provider(
  'aristocracyExpirationCountdownProvider',
)

const format = (seconds: number) =>
  [Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60, seconds % 60]
    .map((n) => String(n).padStart(2, '0'))
    .join(':')
