import { type ClientInitReq, ClientInitRes } from '../../model/common/client_init'
import { CountryInfo } from '../../model/country/country_info'
import type { GetSMSCodeRequest } from '../../model/login/login'
import { list } from '../../model/record'
import { completion, data, facade, get, none, post, required } from './endpoint'

export const CommonApi = facade('CommonApi', {
  getDefaultCountry: get('/country-list/default-country', none, required(CountryInfo)),
  getSupportedCountryList: get('/country-list/supported', none, required(list(CountryInfo))),
  getHotCountryList: get('/country-list/hot', none, required(list(CountryInfo))),
  getSMSCode: post('/oauth2/sendSms', (request: GetSMSCodeRequest) => request, completion),
  clientInit: post('/api/client/init', (device: ClientInitReq) => device, data(ClientInitRes), 'repeatable'),
  modifyLanguage: post(
    '/api/user/modify/appLanguage',
    (appLanguage: string) => ({ appLanguage }),
    completion,
    'repeatable',
  ),
})
