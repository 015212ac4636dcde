import {
  LoginRequest,
  LoginResponse,
  type LoginType,
  type ResetPasswordRequest,
  type SetPasswordRequest,
} from '#/model/login/login'
import { jsonObject } from '#/model/record'
import { publicParamProvider } from '#/services/state_manager/phone/runtime_info'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'
import { endpointGroup, noResult, post, required } from './endpoint'

export interface Account {
  /** The phone number, or the token from a third-party sign-in. */
  code: string
  loginType: LoginType
  areaCode?: string
  countryCode?: string
  /** Password, encrypted by `CryptUtil`. */
  passwd?: string
  smsCode?: string
}

/**
 * Returns how the user has found the application, for example by an advertisement. The server makes statistics of it.
 */
async function attribution(): Promise<object> {
  const appsflyerUID = await SpUtil.getString('appsflyerUID', '')
  const link = await SpUtil.getString('deep_link_content', '')
  if (!link) return { appsflyerUID }
  try {
    const content = { ...jsonObject.read(JSON.parse(link)), appsflyerUID }
    return { appsflyerUID, appsflyerCallBackParams: JSON.stringify(content) }
  } catch (error) {
    Logger.error('parse_error', 'LoginApi appsflyer callback parse error', error)
    return { appsflyerUID }
  }
}

export const LoginApi = endpointGroup('LoginApi', {
  /**
   * Signs the user in. Also sends data about the phone. If `countryCode` is empty, the country of the phone is sent.
   */
  login: post(
    '/oauth2/login',
    async ({ countryCode = '', ...account }: Account) => ({
      ...new LoginRequest({
        areaCode: '',
        countryCode,
        passwd: '',
        smsCode: '',
        fbLimited: false,
        ...account,
      }),
      ...(await publicParamProvider().future),
      ...(countryCode ? { countryCode } : {}),
      ...(await attribution()),
    }),
    required(LoginResponse),
    'repeatable',
  ),
  /** Binds a phone number to the account. `passwd` is encrypted by `CryptUtil`; if it is empty, no password is set. */
  bindAccount: post(
    '/oauth2/replacement/phone',
    (passwd: string, phone: string, areaCode: string) => ({ passwd, areaCode, phone }),
    noResult,
  ),
  resetPasswd: post('/oauth2/reset/passwd', (request: ResetPasswordRequest) => request, noResult),
  setPassword: post('/oauth2/setPassword', (request: SetPasswordRequest) => request, noResult, 'repeatable'),
})
