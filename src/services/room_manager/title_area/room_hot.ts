import { StateObject } from '../../../state/state_object'
import { RoomApi } from '../../api/room_api'
import { roomManagerProvider } from '../room_manager'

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
