import type { GamePartyModel } from '../../../../../model/home/game_party'
import { RoomApi } from '../../../../../services/api/room_api'
import { PagingController } from '../../../../../widgets/list_view/paging_controller'
import { remindOfParty } from '../../../../../widgets/party/open_party'

/** The parties of a room: those that run or are ahead, or those of the past. */
export class RoomPartyList extends PagingController<GamePartyModel> {
  protected override readonly pageSize = 10

  constructor(
    readonly roomId: string,
    readonly isHistory: boolean,
  ) {
    super()
  }

  idOf({ partyId }: GamePartyModel): number {
    return partyId
  }

  protected load(page: number): Promise<readonly GamePartyModel[]> {
    return RoomApi.getRoomPartyList(this.roomId, this.isHistory, page)
  }

  async remind(party: GamePartyModel): Promise<void> {
    const changed = await this.hold(remindOfParty(party))
    if (changed) this.items = this.items.map((item) => (item.partyId === changed.partyId ? changed : item))
  }
}
export const roomPartyListProvider = RoomPartyList.provider('roomPartyListProvider')
