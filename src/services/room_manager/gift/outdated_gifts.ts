import { inMilliseconds } from '#/extension/ex_date'
import type { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { RoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { serverNow } from '#/utils/server_clock'

/**
 * Milliseconds for which the ids of gift pushes are kept to find duplicates. For the same time after the user has come
 * back to the app, gifts that were sent while they were away are ignored.
 */
const MEMORY = 15_000
const MAX_REMEMBERED = 300

/**
 * Finds pushes of gifts that shouldn't be played: duplicates, and gifts that were sent while the app was in the
 * background. Only works if the server's configuration has switched it on.
 */
export class OutdatedGifts extends RoomState<void> {
  /** Arrival times of the latest pushes, by message id. */
  readonly #seen = new Map<string, number>()
  #leftAt = Number.NaN
  #cameBackAt = Number.NaN

  build(): void {
    if (!this.#isOn) return
    const end = lifecycleStateProvider().listen((state, former) => {
      if (former === 'resumed') this.#leftAt = serverNow()
      if (state === 'resumed') this.#cameBackAt = serverNow()
    })
    this.onDispose(end)
  }

  shouldIgnore({ msgId, timestamp }: LongLinkMsg): boolean {
    if (!this.#isOn) return false
    const now = serverNow()
    for (const [id, time] of this.#seen) if (time < now - MEMORY) this.#seen.delete(id)
    if (this.#seen.has(msgId)) return true
    if (msgId) this.#seen.set(msgId, now)
    if (this.#seen.size > MAX_REMEMBERED) this.#seen.delete([...this.#seen.keys()][0]!)

    const sentAt = inMilliseconds(timestamp)
    const wasAway = now - this.#cameBackAt <= MEMORY && this.#leftAt <= sentAt && sentAt <= this.#cameBackAt
    return lifecycleStateProvider().isInBackground || wasAway
  }

  get #isOn() {
    return deviceDataProvider().enableHistoryGiftAnimationAfterScreenOff
  }
}
export const outdatedGiftsProvider = OutdatedGifts.provider('outdatedGiftsProvider')
