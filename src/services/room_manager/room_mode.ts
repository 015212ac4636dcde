import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from './room_state'

/** 0 for a normal room. In a game mode, the seats keep their layout. */
export class RoomMode extends AsyncRoomState<number> {
  build(): Promise<number> {
    return RoomApi.getRoomMode(this.roomId)
  }
}
export const roomModeProvider = RoomMode.provider('roomModeProvider')
