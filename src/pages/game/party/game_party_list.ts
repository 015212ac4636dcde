import type { GamePartyModel } from '../../../model/home/game_party'
import { HomeApi } from '../../../services/api/home_api'
import { PagingController } from '../../../widgets/list_view/paging_controller'

export const PartyKind = { now: 1, new: 2, reminded: 3, created: 4 } as const

/** The parties of one kind. */
export class GamePartyList extends PagingController<GamePartyModel> {
  protected override readonly pageSize = 10

  constructor(readonly type: number) {
    super()
  }

  idOf({ partyId }: GamePartyModel): number {
    return partyId
  }

  protected load(page: number): Promise<readonly GamePartyModel[]> {
    return HomeApi.partyGameList(this.type, page)
  }
}
export const gamePartyListProvider = GamePartyList.provider('gamePartyListProvider')
