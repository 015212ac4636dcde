import { RoomApi } from '../../../../../services/api/room_api'
import { roomManagerProvider } from '../../../../../services/room_manager/room_manager'
import { StateObject } from '../../../../../state/state_object'

/** How popular the current room is. */
export class RoomHot extends StateObject<number> {
  build(): number {
    void this.#load(roomManagerProvider().currentRoomID)
    return 0
  }

  async #load(roomId: string) {
    const score = roomId && (await RoomApi.getHotScore(roomId))
    if (score) this.state = score
  }
}
export const roomHotProvider = RoomHot.provider('roomHotProvider')
