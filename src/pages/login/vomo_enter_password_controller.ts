import { GetSMSPurpose, ResetPasswordRequest, SetPasswordRequest } from '#/model/login/login'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { EnterCodePageRoute, EnterPasswordPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { EnterPasswordType, UseCodePurpose } from '#/router/sms_code'
import { LoginApi } from '#/services/api/login_api'
import { vomoSetAccountsSecurityDataProvider } from '#/services/state_manager/vomo_set_accounts_security_data'
import { CryptUtil } from '#/utils/crypt_util'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { showSelectGetCodeType } from './vomo_choose_popup'

/** Gives a new account its first password, and goes on to its profile. */
export const setPassword = (areaCode: string, phone: string, password: string, countryISOCode: string) =>
  act('setPassword', password, async (sealed) => {
    await LoginApi.setPassword(new SetPasswordRequest({ phone, password: sealed, areaCode }))
    void router.push(PerfectInfoPageRoute({ countryISOCode }))
  })

/** Gives an account another password, with which the user then signs in. */
export const resetPassword = (areaCode: string, phone: string, password: string, smsCode: string) =>
  act('resetPassword', password, async (newPasswd) => {
    await LoginApi.resetPasswd(new ResetPasswordRequest({ code: phone, newPasswd, smsCode, areaCode }))
    const enterPasswordType = EnterPasswordType.login
    router.go(EnterPasswordPageRoute({ areaCode, phone, countryCode: 'SA', enterPasswordType }))
  })

/** Binds a number to the signed-in account, with a password to sign in by it. */
export const bindPassword = (areaCode: string, phone: string, password: string) =>
  act('bind password', password, async (sealed) => {
    await LoginApi.bindAccount(sealed, phone, areaCode)
    vomoSetAccountsSecurityDataProvider.invalidate()
    router.pop()
  })

async function act(name: string, password: string, send: (sealed: string) => Promise<void>): Promise<void> {
  try {
    await overlay.loadingWhile(CryptUtil.encrypt(password).then(send))
  } catch (error) {
    Logger.user('password_action_failed', `${name} error`, error)
    showCenterToast(tr('Setup failure'))
  }
}

/** Has the owner of a number prove it by a code, to choose another password. */
export async function forgetPassword(areaCode: string, phone: string, countryISOCode: string): Promise<void> {
  const getSMSType = await showSelectGetCodeType(areaCode, phone, GetSMSPurpose.forgetPassword)
  if (!getSMSType) return Logger.user('sms_code_request_failed', 'forgetPassword get code error')
  const purpose = UseCodePurpose.resetPassword
  void router.push(EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode }))
}
