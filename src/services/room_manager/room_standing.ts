import type { RoomUserInfo } from '#/model/room/room_info'
import { RoomApi } from '#/services/api/room_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { roomIdentifyProvider } from './room_identify'
import { AsyncRoomState } from './room_state'

/** What the user may do in the room. Pushes tell its changes, but those of a break are asked for. */
export class RoomStanding extends AsyncRoomState<RoomUserInfo | null> {
  async build(): Promise<RoomUserInfo | null> {
    this.loadAfterBreaks()
    const isLatest = this.latest()
    const uid = authenticationUIDProvider().value ?? 0
    const me = await this.whenHeard(() => RoomApi.getRoomUserInfo(this.roomId, uid))
    if (me && isLatest()) {
      roomIdentifyProvider(this.roomId).set(me.roomIdentity)
      roomScreenSilentProvider(this.roomId).setSilent(me.silenceEndTime ?? 0)
    }
    return me
  }
}
export const roomStandingProvider = RoomStanding.provider('roomStandingProvider')
