import type { EnterRoomResp } from '#/model/room/room_info'
import { cancelRequest, withTimeout } from '#/services/api/endpoint'
import { visits } from '#/services/api/room/visits'
import { HttpError } from '#/services/http/http_client'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { retryDelayFor } from '#/utils/retry_delay'
import { SpUtil } from '#/utils/sp_util'
import { wait } from '#/utils/wait'

/**
 * Maximum number of requests to leave a room. After so many, the server has removed the user anyway, since their
 * heartbeats are missing.
 */
const MAX_EXITS = 8

/**
 * Timeout for leaving a room, and for entering one that the user no longer wants, in milliseconds. Entering the next
 * room waits for these requests.
 */
const MAX_WAIT = 10_000

/**
 * Sends the requests for entering and leaving rooms. Orders and repeats them, so that the server and the app agree on
 * where the user is even if some get lost.
 */
export class RoomPresence {
  /**
   * Rooms in which the server may still count the user, the latest one last. The last one is stored, so that a
   * restarted app can leave it.
   */
  #possibleRooms = new Set<string>()
  #entered: Promise<unknown> = Promise.resolve()
  #cancelUnwantedEntry = async (): Promise<void> => {}
  #exits = new Map<string, Promise<unknown> | null>()

  constructor(private readonly isWanted: (roomId: string) => boolean) {}

  /** Tells the server that the user has left the room in which they were when the app was closed. */
  async leaveRoomOfLastRun(): Promise<void> {
    const roomId = await SpUtil.getString('per_room_id', '')
    if (!roomId) return
    this.#possibleRooms.add(roomId)
    await authenticationUIDProvider().future
    await this.leave(roomId)
  }

  /** Sends the request to enter a room. Waits first for earlier requests to enter or leave, which could undo it. */
  enter(roomId: string, request: () => Promise<EnterRoomResp>): Promise<EnterRoomResp> {
    const answer = Promise.all([this.#entered, this.#exits.get(roomId)]).then(async () => {
      if (!this.isWanted(roomId)) throw new Error('The user no longer wants to enter this room')
      const wasIn = this.#possibleRooms.delete(roomId)
      this.#setPossible(roomId, true)
      const answer = request()
      const timeout = wait(MAX_WAIT)
      this.#cancelUnwantedEntry = async () => {
        if (this.isWanted(roomId)) return
        await timeout
        cancelRequest(answer) // if the user wants this room again, a new request is waiting
      }
      try {
        return await answer
      } catch (error) {
        const isRefused = error instanceof HttpError && error.reply?.status === 200
        if (isRefused && !wasIn) this.#setPossible(roomId, false)
        throw error
      }
    })
    this.#entered = answer.catch(() => {})
    return answer
  }

  /**
   * Tells the server that the user has left. Resolves after the first attempt, even a failed one. Up to seven more
   * follow in the background, until one succeeds or the user comes back.
   */
  async leave(roomId: string, attempt = 1): Promise<void> {
    void this.#cancelUnwantedEntry()
    await this.#entered
    if (!this.#possibleRooms.has(roomId) || this.isWanted(roomId)) return
    // Without a network or after a sign-out, the request can't succeed, and counts as a failed attempt.
    const canAsk = hasNetworkProvider().state && authenticationUIDProvider().value
    const exit = canAsk ? withTimeout(MAX_WAIT, visits.exitRoom(roomId)).catch(() => null) : null
    this.#exits.set(roomId, exit)
    if (await exit) this.#setPossible(roomId, false)
    else if (attempt < MAX_EXITS) setTimeout(() => this.leave(roomId, attempt + 1), retryDelayFor(attempt))
  }

  /**
   * Forgets all rooms without leaving them. The user is signed in on another phone now, maybe in the same room, and
   * leaving it here would take them out there.
   */
  forget(): void {
    for (const roomId of [...this.#possibleRooms]) this.#setPossible(roomId, false)
  }

  #setPossible(roomId: string, isThere: boolean) {
    this.#possibleRooms[isThere ? 'add' : 'delete'](roomId)
    void SpUtil.setString('per_room_id', [...this.#possibleRooms].at(-1) ?? '')
  }
}
