import { type Country, countries } from '#/model/country/countries'
import type { CountryInfo } from '#/model/country/country_info'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'
import { translation } from '#/utils/translate'

export interface SupportedCountryData {
  /** The hot ones. */
  readonly recommendedCountryList: readonly Country[]
  /** All others may be chosen too. They stand under the first letters of their names. */
  readonly supportedCountryMap: ReadonlyMap<string, readonly Country[]>
  /** As the server has told them, with their Arabic names. */
  readonly supportedCountryInfoList: readonly CountryInfo[]
}

/** The countries that the server supports, in the order of their English names. */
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

/** A country's name for the reader: Arabic in Arabic, when the server has told it, else English. */
export function countryNameOf(isoCode: string, data: SupportedCountryData | undefined): string {
  const isMeant = (country: { isoCode: string }) => country.isoCode === isoCode.toUpperCase()
  const arName = translation.state.language === 'ar' && data?.supportedCountryInfoList.find(isMeant)?.arName
  return arName || (countries.find(isMeant)?.name ?? '')
}
