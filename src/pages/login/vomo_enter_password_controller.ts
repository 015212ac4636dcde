import { GetSMSPurpose, ResetPasswordRequest, SetPasswordRequest } from '#/model/login/login'
import { router } from '#/router/app_router'
import { EnterCodePageRoute, EnterPasswordPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { EnterPasswordType, UseCodePurpose } from '#/router/sms_code'
import { act } from '#/services/actions'
import { LoginApi } from '#/services/api/login_api'
import { CryptUtil } from '#/utils/crypt_util'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { showSelectGetCodeType } from './vomo_choose_popup'

/** Sets the password of a new account, then opens the form for its profile. */
export const setPassword = (areaCode: string, phone: string, password: string, countryISOCode: string) =>
  act(
    'set_password',
    [areaCode, phone, password],
    async (areaCode, phone, password) =>
      LoginApi.setPassword(new SetPasswordRequest({ phone, password: await CryptUtil.encrypt(password), areaCode })),
    { next: () => router.push(PerfectInfoPageRoute({ countryISOCode })), failure: tr('Setup failure') },
  )

/** Replaces a forgotten password, then opens the page to sign in with the new one. */
export const resetPassword = (areaCode: string, phone: string, password: string, smsCode: string) =>
  act(
    'reset_password',
    [areaCode, phone, password, smsCode],
    async (areaCode, phone, password, smsCode) => {
      const newPasswd = await CryptUtil.encrypt(password)
      return LoginApi.resetPasswd(new ResetPasswordRequest({ code: phone, newPasswd, smsCode, areaCode }))
    },
    {
      next() {
        const enterPasswordType = EnterPasswordType.login
        router.go(EnterPasswordPageRoute({ areaCode, phone, countryCode: 'SA', enterPasswordType }))
        showCenterToast(tr('Success')) // confirms the change, since the next page looks almost the same
      },
      failure: tr('Setup failure'),
    },
  )

/** Requests a verification code, with which the user can replace a forgotten password. */
export async function forgetPassword(areaCode: string, phone: string, countryISOCode: string): Promise<void> {
  const getSMSType = await showSelectGetCodeType(areaCode, phone, GetSMSPurpose.forgetPassword)
  if (!getSMSType) return Logger.user('sms_code_request_failed', 'forgetPassword get code error')
  const purpose = UseCodePurpose.resetPassword
  void router.push(EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode }))
}
