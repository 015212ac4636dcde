import type { HomeListModel } from '#/model/home/home_list_model'
import { countInReply } from '#/model/record'
import { hasGameSquare } from '#/pages/main/sub_pages/game_square/open_game_square'
import { homeLists } from '#/services/api/home/home_lists'
import { FreshList } from '#/services/state_manager/fresh_state'
import { wait } from '#/utils/wait'
import type { Page } from '#/widgets/list_view/paging_controller'

/** The rooms of `country` (an ISO code), or the hot rooms of all countries if `country` is null. */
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

/**
 * Milliseconds that the list waits for the server to say whether there is a game square. After that, the list appears
 * without it.
 */
const MAX_WAIT = 1000

/**
 * Inserts the card of the game square after the third room. List entries must be rooms, so it is a copy of `any`,
 * marked with `isGameSquare`.
 */
const withGameSquare = (rooms: readonly HomeListModel[], any: HomeListModel) =>
  rooms.toSpliced(3, 0, any.copyWith({ isGameSquare: true }))
