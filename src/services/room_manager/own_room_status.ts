import { int, record } from '#/model/record'
import type { RoomUserInfo } from '#/model/room/room_info'
import { RoomApi } from '#/services/api/room_api'
import { authenticationUIDProvider, isMe } from '#/services/state_manager/authentication_state'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { roomIdentifyProvider } from './room_identify'
import { AsyncRoomState } from './room_state'

/** The payload of a push about a user. Only the user's id is read. */
export class UserPush extends record('UserPush', { uid: int }) {}

/**
 * Loads the user's role in the room, and whether they may write in the chat. Does so again after each reconnect, since
 * pushes about that may have been missed.
 */
export class OwnRoomStatus extends AsyncRoomState<RoomUserInfo | null> {
  async build(): Promise<RoomUserInfo | null> {
    for (const event of ['RoomIdentityUpdateEvent', 'RoomUserPublicScreenSilenceUpdate'])
      this.onPush(event, UserPush, ({ uid }) => {
        if (isMe(uid) && this.state.isLoading) this.invalidate() // the response in flight may be older than this push
      })
    const isLatest = this.latest()
    const uid = authenticationUIDProvider().value ?? 0
    const me = await this.whenSubscribed(() => RoomApi.getRoomUserInfo(this.roomId, uid))
    if (me && isLatest()) {
      roomIdentifyProvider(this.roomId).set(me.roomIdentity)
      roomScreenSilentProvider(this.roomId).setSilent(me.silenceEndTime ?? 0)
    }
    return me
  }
}
export const ownRoomStatusProvider = OwnRoomStatus.provider('ownRoomStatusProvider')
