import type { CountryInfo } from '#/model/country/country_info'
import { homeLists } from '#/services/api/home/home_lists'
import { AsyncStateObject } from '#/state/state_object'

/** Countries that have a tab in the room list. */
export class PartyCountryDataLi extends AsyncStateObject<readonly CountryInfo[]> {
  build(): Promise<readonly CountryInfo[]> {
    return homeLists.getHomeCountryList()
  }
}
export const partyCountryDataLiProvider = PartyCountryDataLi.provider('partyCountryDataLiProvider')
