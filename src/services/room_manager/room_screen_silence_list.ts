import type { RoomSreenSilcenRes } from '../../model/room/room_chat'
import { AsyncStateObject } from '../../state/state_object'
import { RoomApi } from '../api/room_api'

/** For how long somebody can be silenced. */
export class RoomScreenSilenceList extends AsyncStateObject<readonly RoomSreenSilcenRes[]> {
  build() {
    return RoomApi.getRoomSilenceOption()
  }
}
export const roomScreenSilenceListProvider = RoomScreenSilenceList.provider('roomScreenSilenceListProvider')
