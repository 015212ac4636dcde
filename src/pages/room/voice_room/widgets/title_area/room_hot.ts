import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'

/** The popularity score of a room. */
export class RoomHot extends AsyncRoomState<number | null> {
  build(): Promise<number | null> {
    return RoomApi.getHotScore(this.roomId)
  }
}
export const roomHotProvider = RoomHot.provider('roomHotProvider')
