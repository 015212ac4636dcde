import { RoomApi } from '#/services/api/room_api'
import { RoomState } from '#/services/room_manager/room_state'

/** How popular a room is. */
export class RoomHot extends RoomState<number> {
  build(): number {
    void this.#load()
    return 0
  }

  async #load() {
    const score = await RoomApi.getHotScore(this.roomId)
    if (score) this.state = score
  }
}
export const roomHotProvider = RoomHot.provider('roomHotProvider')
