import type { HomeListModel } from '#/model/home/home_list_model'
import { countInReply } from '#/model/record'
import { hasGameSquare } from '#/pages/main/sub_pages/game_square/open_game_square'
import { homeLists } from '#/services/api/home/home_lists'
import { FreshList } from '#/services/state_manager/fresh_state'
import { wait } from '#/utils/wait'
import type { Page } from '#/widgets/list_view/paging_controller'

/** Rooms of a country (ISO code), or the hot rooms of all countries if it is null. */
export class PartyList extends FreshList<HomeListModel> {
  constructor(readonly country: string | null = null) {
    super()
  }

  idOf({ roomId, isGameSquare }: HomeListModel): string {
    return isGameSquare ? 'game square' : roomId
  }

  protected async load(page: number): Promise<Page<HomeListModel>> {
    const hasSquare = page === 1 && Promise.race([hasGameSquare().catch(() => false), wait(MAX_WAIT)])
    const list = await homeLists.homeRecommendList(page, this.country, [])
    const hasMore = countInReply(list) >= this.pageSize
    return { list: list[0] && (await hasSquare) ? withGameSquare(list, list[0]) : list, hasMore }
  }
}
export const partyListProvider = PartyList.provider('partyListProvider')

/** Time in milliseconds that the room list waits to learn whether it should include the game square. */
const MAX_WAIT = 1000

/** Inserts an entry for the game square after the third room. It is a marked copy of any room. */
const withGameSquare = (rooms: readonly HomeListModel[], any: HomeListModel) =>
  rooms.toSpliced(3, 0, any.copyWith({ isGameSquare: true }))
