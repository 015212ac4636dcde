import { jsonObject } from '#/model/record'
import type { RoomUserInfo } from '#/model/room/room_info'
import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'

type Users = readonly RoomUserInfo[]

/** Users who are blocked from entering the room. */
export class RoomBlackList extends AsyncRoomState<Users> {
  build(): Promise<Users> {
    this.onPush('RoomKickOutEvent', jsonObject, this.reloadSoon)
    return RoomApi.getRoomBlackList(this.roomId)
  }
}
export const roomBlackListProvider = RoomBlackList.provider('roomBlackListProvider')

/** Users who are not allowed to write in the room's chat. */
export class RoomSilenceList extends AsyncRoomState<Users> {
  build(): Promise<Users> {
    this.onPush('RoomUserPublicScreenSilenceUpdate', jsonObject, this.reloadSoon)
    return RoomApi.getSilenceList(this.roomId)
  }
}
export const roomSilenceListProvider = RoomSilenceList.provider('roomSilenceListProvider')
