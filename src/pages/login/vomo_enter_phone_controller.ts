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

/** Dial codes of the countries whose mobile numbers begin with 0 in their international form, too. */
const KEEP_ZERO = ['225', '226', '229', '242', '992']

/**
 * Looks up a number as the user has written it, and if it has no account, without its leading 0, which most countries
 * write only at home. Returns the number in the form to go on with.
 */
async function lookUp(areaCode: string, phone: string): Promise<{ phone: string; account: HasUserResponse }> {
  const account = await UserApi.hasUser(areaCode, phone)
  const isFinal = account.hasUser || !phone.startsWith('0') || KEEP_ZERO.includes(areaCode)
  return isFinal ? { phone, account } : lookUp(areaCode, phone.slice(1))
}

/** Leads a number on to its password, or to a code when it has none yet. */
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
  if (!getSMSType) return Logger.user(FAILED, 'no way to get a code was chosen')
  void router.push(EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode }))
}

/** Has the signed-in user prove a number that no account has yet. */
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
  if (!getSMSType) return Logger.user(FAILED, 'no way to get a code was chosen')
  const purpose = UseCodePurpose.register
  void router.pushReplacement(
    EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode, bind: true, isNeedPwd }),
  )
}
