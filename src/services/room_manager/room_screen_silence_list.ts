import type { RoomSreenSilcenRes } from '#/model/room/room_chat'
import { RoomApi } from '#/services/api/room_api'
import { AsyncStateObject } from '#/state/state_object'

/** For how long somebody can be silenced. */
export class RoomScreenSilenceList extends AsyncStateObject<readonly RoomSreenSilcenRes[]> {
  build() {
    return RoomApi.getRoomSilenceOption()
  }
}
export const roomScreenSilenceListProvider = RoomScreenSilenceList.provider('roomScreenSilenceListProvider')
