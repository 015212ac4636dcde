import { afterEach, expect, test, vi } from 'vitest'
import { CountryInfo } from '#/model/country/country_info'
import { CommonApi } from '#/services/api/common_api'
import { StateObject } from '#/state/state_object'
import { translation } from '#/utils/translate'
import { countryNameOf, supportedCountryProvider } from './country_popup_provider'

afterEach(() => StateObject.reset())

const info = (isoCode: string, arName = '') => new CountryInfo({ isoCode, arName, name: '', dialCode: '' })

test('countries from the server are sorted by name, and unknown codes are left out', async () => {
  vi.spyOn(CommonApi, 'getHotCountryList').mockResolvedValue([info('SA'), info('EG'), info('tr')])
  vi.spyOn(CommonApi, 'getSupportedCountryList').mockResolvedValue(
    ['SA', 'TR', 'EG', 'ES', '??'].map((code) => info(code, code === 'EG' ? 'مصر' : '')),
  )
  const data = await supportedCountryProvider().future
  const names = (countries: readonly { name: string }[]) => countries.map(({ name }) => name)
  expect(names(data.recommendedCountryList)).toEqual(['Egypt', 'Saudi Arabia'])
  expect([...data.supportedCountryMap].map(([letter, countries]) => [letter, ...names(countries)])).toEqual([
    ['E', 'Egypt'],
    ['S', 'Saudi Arabia', 'Spain'],
    ['T', 'Türkiye'],
  ])

  const shown = () => ['eg', 'ES', 'FR', '??'].map((code) => countryNameOf(code, data))
  expect(shown()).toEqual(['Egypt', 'Spain', 'France', ''])
  translation.state = { language: 'ar', texts: {} }
  expect(shown()).toEqual(['مصر', 'Spain', 'France', ''])
})
