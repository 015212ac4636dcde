import type { CountryInfo } from '../../model/country/country_info'
import { HomeApi } from '../../services/api/home_api'
import { AsyncStateObject } from '../../state/state_object'

/** The countries whose rooms have a tab of their own. */
export class PartyCountryDataLi extends AsyncStateObject<readonly CountryInfo[]> {
  build(): Promise<readonly CountryInfo[]> {
    return HomeApi.getHomeCountryList()
  }
}
export const partyCountryDataLiProvider = PartyCountryDataLi.provider('partyCountryDataLiProvider')
