import type { RoomSreenSilcenRes } from '#/model/room/room_chat'
import { RoomApi } from '#/services/api/room_api'
import { AsyncStateObject } from '#/state/state_object'

/** The durations that managers can choose from when they ban a user from writing in the chat. */
export class RoomScreenSilenceList extends AsyncStateObject<readonly RoomSreenSilcenRes[]> {
  build() {
    return RoomApi.getRoomSilenceOption()
  }
}
export const roomScreenSilenceListProvider = RoomScreenSilenceList.provider('roomScreenSilenceListProvider')
