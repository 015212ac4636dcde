import { GetSMSPurpose } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import { EnterCodePageRoute, EnterPasswordPageRoute } from '#/router/routes'
import { EnterPasswordType, UseCodePurpose } from '#/router/sms_code'
import { UserApi } from '#/services/api/user_api'
import { ask } from '#/services/deeds'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { showSelectGetCodeType } from './vomo_choose_popup'

const FAILED = 'phone_lookup_failed'

/** Leads a number on to its password, or to a code when it has none yet. */
export async function doEnterPhone(areaCode: string, phone: string, countryISOCode: string): Promise<void> {
  const account = await ask(UserApi.hasUser(areaCode, phone))
  if (!account) return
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
  phone: string,
  countryISOCode: string,
  isNeedPwd: boolean,
): Promise<void> {
  const account = await ask(UserApi.hasUser(areaCode, phone))
  if (!account) return
  if (account.hasUser) return showCenterToast(tr('This cell phone number has been used by another account'))
  const getSMSType = await showSelectGetCodeType(areaCode, phone, GetSMSPurpose.accountChangeBinding)
  if (!getSMSType) return Logger.user(FAILED, 'no way to get a code was chosen')
  const purpose = UseCodePurpose.register
  void router.pushReplacement(
    EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode, bind: true, isNeedPwd }),
  )
}
