import type { EnterRoomResp } from '#/model/room/room_info'
import { cancelRequest, withTimeout } from '#/services/api/endpoint'
import { visits } from '#/services/api/room/visits'
import { HttpError } from '#/services/http/http_client'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { retryDelayFor } from '#/utils/retry_delay'
import { SpUtil } from '#/utils/sp_util'
import { wait } from '#/utils/wait'

/** Until then, the server has missed the user's heartbeats too. */
const MAX_EXITS = 8

/** Milliseconds that the next room waits for the answer of one that the user no longer wants, or is leaving. */
const PATIENCE = 10_000

/** Has the server take the user into rooms and out of them, whatever gets lost on the way. */
export class RoomPresence {
  /** Rooms that the server may have the user in, the latest last. */
  #traces = new Set<string>()
  #entered: Promise<unknown> = Promise.resolve()
  #turnAway = async (): Promise<void> => {}
  #exits = new Map<string, Promise<unknown> | null>()

  constructor(private readonly isWanted: (roomId: string) => boolean) {}

  /** Leaves the room that the last run of the application ended in. */
  async tidyUp(): Promise<void> {
    const roomId = await SpUtil.getString('per_room_id', '')
    if (!roomId) return
    this.#traces.add(roomId)
    await authenticationUIDProvider().future
    await this.leave(roomId)
  }

  /** Sends the request after those that would undo it. */
  enter(roomId: string, request: () => Promise<EnterRoomResp>): Promise<EnterRoomResp> {
    const answer = Promise.all([this.#entered, this.#exits.get(roomId)]).then(async () => {
      if (!this.isWanted(roomId)) throw new Error('The user has gone elsewhere')
      const wasIn = this.#traces.delete(roomId)
      this.#trace(roomId, true)
      const answer = request()
      const patience = wait(PATIENCE)
      this.#turnAway = async () => {
        if (this.isWanted(roomId)) return
        await patience
        cancelRequest(answer) // who wants the same room again has begun another visit
      }
      try {
        return await answer
      } catch (error) {
        const isRefused = error instanceof HttpError && error.reply?.status === 200
        if (isRefused && !wasIn) this.#trace(roomId, false)
        throw error
      }
    })
    this.#entered = answer.catch(() => {})
    return answer
  }

  /**
   * Tells the server that the user has left. Resolves after the first attempt, even a failed one. Up to seven more follow
   * in the background, until one succeeds or the user comes back.
   */
  async leave(roomId: string, attempt = 1): Promise<void> {
    void this.#turnAway()
    await this.#entered
    if (!this.#traces.has(roomId) || this.isWanted(roomId)) return
    const canAsk = hasNetworkProvider().state && authenticationUIDProvider().value
    const exit = canAsk ? withTimeout(PATIENCE, visits.exitRoom(roomId)).catch(() => null) : null // the login may have ended
    this.#exits.set(roomId, exit)
    if (await exit) this.#trace(roomId, false)
    else if (attempt < MAX_EXITS) setTimeout(() => this.leave(roomId, attempt + 1), retryDelayFor(attempt))
  }

  /** Another phone has the user now, maybe in the same room: this one takes him out of none. */
  forget(): void {
    for (const roomId of [...this.#traces]) this.#trace(roomId, false)
  }

  #trace(roomId: string, isThere: boolean) {
    this.#traces[isThere ? 'add' : 'delete'](roomId)
    void SpUtil.setString('per_room_id', [...this.#traces].at(-1) ?? '')
  }
}
