import type { CharmInfo } from '#/model/gift/room_gift'
import { RoomApi } from '#/services/api/room_api'
import { AsyncStateObject } from '#/state/state_object'

/**
 * The value of the gifts that a user received on a seat (their charm), and the users who gave them. Null if the server
 * refuses the request.
 */
export class UserCharmInfo extends AsyncStateObject<CharmInfo | null> {
  constructor(
    readonly roomId: string,
    readonly uid: number,
  ) {
    super()
  }

  build(): Promise<CharmInfo | null> {
    return RoomApi.charmRank(this.roomId, this.uid)
  }
}
export const userCharmInfoProvider = UserCharmInfo.provider('userCharmInfoProvider')
