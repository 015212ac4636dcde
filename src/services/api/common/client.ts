import { AppBannerResModel, type ClientInitReq, ClientInitRes } from '#/model/common/client_init'
import { CountryInfo } from '#/model/country/country_info'
import { data, get, noParameters, noResult, post, required, success, withFallback } from '#/services/api/endpoint'
import { publicParamProvider } from '#/services/state_manager/phone/runtime_info'

/** Endpoints that are needed right after the start. `CommonApi` has them too, but its code is loaded later. */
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

  /** Returns the country in which the user probably is, or Saudi Arabia if the request fails. */
  getDefaultCountry: withFallback(
    { isoCode: 'SA' },
    get('/country-list/default-country', noParameters, required(CountryInfo)),
    'getDefaultCountry',
  ),
  /**
   * Reports an event to our server: the user's voice couldn't be sent, or the phone's own DNS has failed and the
   * application has found the server's IP address by public DNS servers.
   */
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
