import { UserRoomIdentity } from '#/model/room/room_info'
import { SpUtil } from '#/utils/sp_util'
import { AsyncRoomState } from './room_state'

/** The user's role in the room: owner, manager or audience. */
export class RoomIdentify extends AsyncRoomState<UserRoomIdentity> {
  /** Starts with the role that the user had in their last room. `set` replaces it with the role from the server. */
  async build(): Promise<UserRoomIdentity> {
    const stored = await SpUtil.getString('identity', 'audience')
    return stored === 'owner' || stored === 'audience' ? UserRoomIdentity[stored] : UserRoomIdentity.manager
  }

  set(identity: UserRoomIdentity): void {
    if (this.value === identity) return
    this.value = identity
    const [name = ''] = Object.entries(UserRoomIdentity).find(([, value]) => value === identity) ?? []
    void SpUtil.setString('identity', name)
  }
}
export const roomIdentifyProvider = RoomIdentify.provider('roomIdentifyProvider')
