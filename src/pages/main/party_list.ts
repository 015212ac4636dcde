import type { HomeListModel } from '../../model/home/home_list_model'
import { HomeApi } from '../../services/api/home_api'
import { AsyncStateObject } from '../../state/state_object'

/** The rooms of a country, or of all. */
export class PartyList extends AsyncStateObject<readonly HomeListModel[]> {
  build(): Promise<readonly HomeListModel[]> {
    return HomeApi.homeRecommendList(1, null, [])
  }
}
export const partyListProvider = PartyList.provider('partyListProvider')
