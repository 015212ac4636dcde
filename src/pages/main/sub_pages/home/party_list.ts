import type { HomeListModel } from '#/model/home/home_list_model'
import { countInReply } from '#/model/record'
import { ConfigApi } from '#/services/api/config_api'
import { homeLists } from '#/services/api/home/home_lists'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { FreshList } from '#/services/state_manager/fresh_state'
import { wait } from '#/utils/wait'
import type { Page } from '#/widgets/list_view/paging_controller'

/** The rooms of a country by its ISO code, or of all. */
export class PartyList extends FreshList<HomeListModel> {
  constructor(readonly country: string | null = null) {
    super()
  }

  idOf({ roomId, isGameSquare }: HomeListModel): string {
    return isGameSquare ? 'game square' : roomId
  }

  protected async load(page: number): Promise<Page<HomeListModel>> {
    const hasSquare = page === 1 && hasGameSquare()
    const list = await homeLists.homeRecommendList(page, this.country, [])
    const hasMore = countInReply(list) >= this.pageSize
    return { list: list[0] && (await hasSquare) ? withGameSquare(list, list[0]) : list, hasMore }
  }
}
export const partyListProvider = PartyList.provider('partyListProvider')

const GAME_SQUARE = 7
const HOME = 16
/** How long the rooms wait for the answer, in milliseconds. */
const PATIENCE = 1000

export async function hasGameSquare(): Promise<boolean> {
  const places = await Promise.race([ConfigApi.getFunctionList2('').catch(() => null), wait(PATIENCE)])
  return !deviceDataProvider().state?.isVersionAuditing && !!places?.some((place) => place.isAt(GAME_SQUARE, HOME))
}

/** Its card has the place of a room, after the third. */
const withGameSquare = (rooms: readonly HomeListModel[], any: HomeListModel) =>
  rooms.toSpliced(3, 0, any.copyWith({ isGameSquare: true }))
