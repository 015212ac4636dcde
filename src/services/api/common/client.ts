import { AppBannerResModel, type ClientInitReq, ClientInitRes } from '#/model/common/client_init'
import { CountryInfo } from '#/model/country/country_info'
import { data, get, noParameters, noResult, post, required, success, withFallback } from '#/services/api/endpoint'
import { publicParamProvider } from '#/services/state_manager/phone/runtime_info'

/** Endpoints that the application needs right after its start. The others in `CommonApi` are loaded later. */
export const client = {
  clientInit: post('/api/client/init', (device: ClientInitReq) => device, data(ClientInitRes), 'repeatable'),
  modifyLanguage: post(
    '/api/user/modify/appLanguage',
    (appLanguage: string) => ({ appLanguage }),
    noResult,
    'repeatable',
  ),
  getBanner: post(
    '/api/resource/banner',
    async (position: number, roomId = '') => ({
      ...(await publicParamProvider().future),
      position,
      ...(roomId ? { roomId } : {}),
    }),
    data(AppBannerResModel),
    'repeatable',
  ),

  /** Returns the country in which the user probably is. They can choose another one. */
  getDefaultCountry: withFallback(
    { isoCode: 'SA' },
    get('/country-list/default-country', noParameters, required(CountryInfo)),
    'getDefaultCountry',
  ),
  /** Reports a problem with the voice service, or the address of a host that only public name servers have found. */
  shengwangCallBack: post(
    '/api/shenwang/callback',
    (event: string, reason: string, userId: number, roomId: string | null = null) => ({
      roomId,
      userId,
      event,
      reason,
    }),
    success,
  ),
}
