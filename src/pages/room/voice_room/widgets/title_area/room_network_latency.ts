import { envProvider } from '#/config/env'
import { RoomState } from '#/services/room_manager/room_state'
import { clamp } from '#/utils/numbers'

/**
 * Average response time of the server over the last five requests, in units of 10 ms and from 1 to 999. Null before the
 * first response, and after three failures in a row.
 */
export class RoomNetworkLatency extends RoomState<number | null> {
  #latest: readonly number[] = []
  #failures = 0

  build(): number | null {
    if (this.roomId) void this.#measure()
    return null
  }

  async #measure(): Promise<void> {
    const start = performance.now()
    try {
      const { origin } = new URL(envProvider().state.apiBaseUrl)
      await fetch(origin, { method: 'HEAD', mode: 'no-cors', cache: 'no-store', signal: AbortSignal.timeout(2000) })
      this.#latest = [...this.#latest, Math.trunc(performance.now() - start)].slice(-5)
      this.#failures = 0
      const average = this.#latest.reduce((sum, time) => sum + time) / this.#latest.length
      this.state = clamp(Math.round(Math.trunc(average) / 10), 1, 999)
    } catch {
      if (++this.#failures >= 3) this.state = null
    }
    this.after(10_000, () => void this.#measure())
  }
}
export const roomNetworkLatencyProvider = RoomNetworkLatency.provider('roomNetworkLatencyProvider')
