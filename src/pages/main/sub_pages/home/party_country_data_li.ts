import type { CountryInfo } from '#/model/country/country_info'
import { homeLists } from '#/services/api/home/home_lists'
import { AsyncStateObject } from '#/state/state_object'
import { translation } from '#/utils/translate'

/** Countries that have a tab in the room list. */
export class PartyCountryDataLi extends AsyncStateObject<readonly CountryInfo[]> {
  build(): Promise<readonly CountryInfo[]> {
    this.watch(translation) // the server sends the names in the user's language
    return homeLists.getHomeCountryList()
  }
}
export const partyCountryDataLiProvider = PartyCountryDataLi.provider('partyCountryDataLiProvider')
