import { CountryInfo } from '../../model/country/country_info'
import type { GetSMSCodeRequest } from '../../model/login/login'
import { completion, facade, get, none, post, required } from './endpoint'

export const CommonApi = facade('CommonApi', {
  getDefaultCountry: get('/country-list/default-country', none, required(CountryInfo)),
  getSMSCode: post('/oauth2/sendSms', (request: GetSMSCodeRequest) => request, completion),
})
