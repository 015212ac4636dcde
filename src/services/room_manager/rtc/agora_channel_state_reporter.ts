import { RoomApi } from '#/services/api/room_api'

/**
 * Reports to the server for how long the room had no, one or several users on seats, and whether any of them was
 * unmuted.
 */
export class AgoraChannelStateReporter {
  #current: { readonly state: string; readonly since: number } | undefined
  readonly #seconds = new Map<string, number>()

  constructor(private readonly roomId: string) {}

  trackMicState(taken: number, open: number): void {
    const state = taken
      ? `${taken > 1 ? 'multi' : 'one'}_on_mic ${open ? 'has_open_mic' : 'all_muted'}`
      : 'no_on_mic none'
    if (state === this.#current?.state) return
    this.#accumulate()
    this.#current = { state, since: Date.now() }
  }

  /** Sends the durations that were measured since the last report. */
  flush(): void {
    this.#accumulate()
    const now = Date.now()
    for (const [state, seconds] of this.#seconds) {
      const [micStatus = '', subStatus = ''] = state.split(' ')
      void RoomApi.reportChannelState(now, seconds, micStatus, this.roomId, subStatus)
    }
    this.#seconds.clear()
  }

  #accumulate() {
    if (!this.#current) return
    const { state, since } = this.#current
    const seconds = Math.floor((Date.now() - since) / 1000)
    if (seconds > 0) this.#seconds.set(state, (this.#seconds.get(state) ?? 0) + seconds)
    this.#current = undefined
  }
}
