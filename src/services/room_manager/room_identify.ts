import { UserRoomIdentity } from '../../model/room/room_info'
import { AsyncStateObject } from '../../state/state_object'
import { SpUtil } from '../../utils/sp_util'

/** The user's role in the room. */
export class RoomIdentify extends AsyncStateObject<UserRoomIdentity> {
  constructor(readonly roomId: string) {
    super()
  }

  /** The role of the last entry, which the room manager stores. */
  async build(): Promise<UserRoomIdentity> {
    const stored = await SpUtil.getString('identity', 'audience')
    return stored === 'owner' || stored === 'audience' ? UserRoomIdentity[stored] : UserRoomIdentity.manager
  }

  set(identity: UserRoomIdentity): void {
    if (this.value !== identity) this.value = identity
  }
}
export const roomIdentifyProvider = RoomIdentify.provider('roomIdentifyProvider')
