import type { HomeListModel } from '../../../../model/home/home_list_model'
import { homeLists } from '../../../../services/api/home/home_lists'
import { PagingController } from '../../../../widgets/list_view/paging_controller'

/** The rooms of a country by its ISO code, or of all. */
export class PartyList extends PagingController<HomeListModel> {
  constructor(readonly country: string | null = null) {
    super()
  }

  idOf({ roomId }: HomeListModel): string {
    return roomId
  }

  protected load(page: number): Promise<readonly HomeListModel[]> {
    return homeLists.homeRecommendList(page, this.country, [])
  }
}
export const partyListProvider = PartyList.provider('partyListProvider')
