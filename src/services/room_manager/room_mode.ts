import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from './room_state'

/** The mode of a room: 0 is normal. In any other mode, which is a game, the layout of the seats can't be changed. */
export class RoomMode extends AsyncRoomState<number> {
  build(): Promise<number> {
    return RoomApi.getRoomMode(this.roomId)
  }
}
export const roomModeProvider = RoomMode.provider('roomModeProvider')
