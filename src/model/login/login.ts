import { BaseUserInfo, VomoLoginStatus } from '#/model/me/base_user_info'
import { bool, enumOf, int, key, real, record, text, type ValueOf } from '#/model/record'

/** Ways to sign in. */
export const LoginType = enumOf('LoginType', {
  facebook: 1,
  mobile: 2,
  googleWeb: 3,
  facebookWeb: 4,
  password: 5,
  apple: 6,
  google: 7,
  huawei: 8,
})
export type LoginType = ValueOf<typeof LoginType>

/** Reasons for requesting an SMS code. */
export const GetSMSPurpose = enumOf('GetSMSPurpose', {
  register: 1,
  forgetPassword: 2,
  accountBinding: 3,
  accountChangeBinding: 4,
  verifyBinding: 5,
})
export type GetSMSPurpose = ValueOf<typeof GetSMSPurpose>

export class LoginRequest extends record('LoginRequest', {
  code: text,
  loginType: LoginType,
  passwd: text,
  smsCode: text,
  areaCode: text,
  countryCode: text,
  fbLimited: bool,
}) {}

export class LoginResponse extends record('LoginResponse', {
  token: text,
  uid: int,
  status: VomoLoginStatus,
  loginType: text,
  userNo: real,
  userBaseInfo: BaseUserInfo,
}) {}

export class HasUserResponse extends record('HasUserResponse', { hasUser: bool, status: VomoLoginStatus }) {}

export class GetSMSCodeRequest extends record('GetSMSCodeRequest', {
  phone: key('phoneNo', text),
  areaCode: text,
  purpose: GetSMSPurpose,
  type: int,
  language: text,
}) {}

export class VerifyCodeRequest extends record('VerifyCodeRequest', {
  phone: key('code', text),
  areaCode: text,
  code: key('smsCode', text),
}) {}

export class SetPasswordRequest extends record('SetPasswordRequest', { phone: text, password: text, areaCode: text }) {}

/** `code` is the phone number. */
export class ResetPasswordRequest extends record('ResetPasswordRequest', {
  code: text,
  newPasswd: text,
  smsCode: text,
  areaCode: text,
}) {}
