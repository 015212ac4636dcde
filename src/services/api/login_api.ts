import {
  LoginRequest,
  LoginResponse,
  type LoginType,
  type ResetPasswordRequest,
  type SetPasswordRequest,
} from '../../model/login/login'
import { completion, facade, post, required } from './endpoint'

interface Account {
  /** The phone number, or the token of another service. */
  code: string
  loginType: LoginType
  areaCode?: string
  countryCode?: string
  /** Sealed. */
  passwd?: string
  smsCode?: string
}

export const LoginApi = facade('LoginApi', {
  login: post(
    '/oauth2/login',
    (account: Account) =>
      new LoginRequest({ areaCode: '', countryCode: '', passwd: '', smsCode: '', fbLimited: false, ...account }),
    required(LoginResponse),
  ),
  /** Binds a phone number to the account. The password is sealed, or empty. */
  bindAccount: post(
    '/oauth2/replacement/phone',
    (passwd: string, phone: string, areaCode: string) => ({ passwd, areaCode, phone }),
    completion,
  ),
  resetPasswd: post('/oauth2/reset/passwd', (request: ResetPasswordRequest) => request, completion),
  setPassword: post('/oauth2/setPassword', (request: SetPasswordRequest) => request, completion, 'repeatable'),
})
