import type { GamePartyModel } from '#/model/home/game_party'
import { RoomApi } from '#/services/api/room_api'
import { PartyList } from '#/services/party/party_list'

/** The parties of a room: the current and upcoming ones or, with `isHistory`, the past ones. */
export class RoomPartyList extends PartyList {
  constructor(
    readonly roomId: string,
    readonly isHistory: boolean,
  ) {
    super()
  }

  protected load(page: number): Promise<readonly GamePartyModel[]> {
    return RoomApi.getRoomPartyList(this.roomId, this.isHistory, page)
  }
}
export const roomPartyListProvider = RoomPartyList.provider('roomPartyListProvider')
