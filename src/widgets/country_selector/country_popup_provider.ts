import { type Country, countries } from '#/model/country/countries'
import type { CountryInfo } from '#/model/country/country_info'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'
import { translation } from '#/utils/translate'

export interface SupportedCountryData {
  /** Popular countries according to the server. They are shown above the list of all countries. */
  readonly recommendedCountryList: readonly Country[]
  /** All supported countries, grouped by the first letter of their English names. */
  readonly supportedCountryMap: ReadonlyMap<string, readonly Country[]>
  /** The server's records of the supported countries. Only these have the Arabic names. */
  readonly supportedCountryInfoList: readonly CountryInfo[]
}

/** Countries that the server supports, sorted by their English names. */
export class SupportedCountry extends AsyncStateObject<SupportedCountryData> {
  async build(): Promise<SupportedCountryData> {
    const hot = among(await CommonApi.getHotCountryList())
    const supportedCountryInfoList = await CommonApi.getSupportedCountryList()
    const supportedCountryMap = new Map<string, Country[]>()
    for (const country of among(supportedCountryInfoList)) {
      const letter = country.name[0]!.toUpperCase()
      supportedCountryMap.set(letter, [...(supportedCountryMap.get(letter) ?? []), country])
    }
    return { recommendedCountryList: hot, supportedCountryMap, supportedCountryInfoList }
  }
}
export const supportedCountryProvider = SupportedCountry.provider('supportedCountryProvider')

function among(infos: readonly CountryInfo[]): Country[] {
  const codes = new Set(infos.map(({ isoCode }) => isoCode))
  return countries.filter(({ isoCode }) => codes.has(isoCode))
}

/**
 * Returns the name of a country. It is Arabic if the application is in Arabic and the server has sent that name,
 * otherwise English. Returns '' for an unknown code.
 */
export function countryNameOf(isoCode: string, data: SupportedCountryData | undefined): string {
  const isMeant = (country: { isoCode: string }) => country.isoCode === isoCode.toUpperCase()
  const arName = translation.state.language === 'ar' && data?.supportedCountryInfoList.find(isMeant)?.arName
  return arName || (countries.find(isMeant)?.name ?? '')
}
