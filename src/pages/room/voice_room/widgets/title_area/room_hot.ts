import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'

/** How popular a room is. */
export class RoomHot extends AsyncRoomState<number | null> {
  build(): Promise<number | null> {
    return RoomApi.getHotScore(this.roomId)
  }
}
export const roomHotProvider = RoomHot.provider('roomHotProvider')
