import { GetSMSPurpose, type HasUserResponse } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import { EnterCodePageRoute, EnterPasswordPageRoute } from '#/router/routes'
import { EnterPasswordType, UseCodePurpose } from '#/router/sms_code'
import { ask } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { showSelectGetCodeType } from './vomo_choose_popup'

const FAILED = 'phone_lookup_failed'

/** Dial codes of countries whose mobile numbers keep their leading 0 after the dial code. */
const KEEP_ZERO = ['225', '226', '229', '242', '992']

/**
 * Looks up the account of a phone number. While there is none, removes a leading 0 and tries again, except in the
 * countries of `KEEP_ZERO`. Returns the number that was looked up last.
 */
async function lookUp(areaCode: string, phone: string): Promise<{ phone: string; account: HasUserResponse }> {
  const account = await UserApi.hasUser(areaCode, phone)
  const isFinal = account.hasUser || !phone.startsWith('0') || KEEP_ZERO.includes(areaCode)
  return isFinal ? { phone, account } : lookUp(areaCode, phone.slice(1))
}

/**
 * Continues the sign-in with a phone number: asks for its password, or for a verification code if the number is new or
 * has no password yet.
 */
export async function doEnterPhone(areaCode: string, written: string, countryISOCode: string): Promise<void> {
  const found = await ask(lookUp(areaCode, written))
  if (!found) return
  const { phone, account } = found
  if (account.hasUser && account.status !== VomoLoginStatus.needPassword) {
    const enterPasswordType = EnterPasswordType.login
    void router.push(EnterPasswordPageRoute({ areaCode, phone, countryCode: countryISOCode, enterPasswordType }))
    return
  }
  const [wanted, purpose] = account.hasUser
    ? [GetSMSPurpose.forgetPassword, UseCodePurpose.resetPassword]
    : [GetSMSPurpose.register, UseCodePurpose.register]
  const getSMSType = await showSelectGetCodeType(areaCode, phone, wanted)
  if (!getSMSType) return Logger.user(FAILED, 'the user closed the dialog for a verification code')
  void router.push(EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode }))
}

/**
 * Starts to bind a phone number to the signed-in account by requesting a verification code. Refuses a number that
 * already has an account.
 */
export async function doEnterPhoneBind(
  areaCode: string,
  written: string,
  countryISOCode: string,
  isNeedPwd: boolean,
): Promise<void> {
  const found = await ask(lookUp(areaCode, written))
  if (!found) return
  const { phone, account } = found
  if (account.hasUser) return showCenterToast(tr('This cell phone number has been used by another account'))
  const getSMSType = await showSelectGetCodeType(areaCode, phone, GetSMSPurpose.accountChangeBinding)
  if (!getSMSType) return Logger.user(FAILED, 'the user closed the dialog for a verification code')
  const purpose = UseCodePurpose.register
  void router.pushReplacement(
    EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode, bind: true, isNeedPwd }),
  )
}
