import { GetSMSCodeRequest, type GetSMSPurpose, LoginType, VerifyCodeRequest } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { EnterPasswordPageRoute, EnterPhonePageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { EnterPasswordType, GetSMSType, UseCodePurpose } from '#/router/sms_code'
import { CommonApi } from '#/services/api/common_api'
import { LoginApi } from '#/services/api/login_api'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { vomoSetAccountsSecurityDataProvider } from '#/services/state_manager/vomo_set_accounts_security_data'
import { reportFailure } from '#/utils/report_failure'
import { tr, translation } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Has the server send a code. Whether it did. */
export async function requestCode(
  areaCode: string,
  phone: string,
  purpose: GetSMSPurpose,
  type: GetSMSType,
): Promise<boolean> {
  const { language } = translation.state
  const request = new GetSMSCodeRequest({ phone, areaCode, purpose, type: numbers[type], language })
  try {
    await overlay.loadingWhile(CommonApi.getSMSCode(request))
    showCenterToast(tr('Requested, please be patient.'))
    return true
  } catch (error) {
    reportFailure('sms_code_request_failed', 'get code error', error)
    return false
  }
}
const numbers = { [GetSMSType.none]: 0, [GetSMSType.sms]: 1, [GetSMSType.whatsapp]: 2 }

/** What a code was asked for. */
export interface CodeUse {
  areaCode: string
  phone: string
  purpose: UseCodePurpose
  countryISOCode: string
  isNeedPwd: boolean
}

/** Signs a new number in, or lets the owner of an old one choose another password. */
export async function verifyCode({ areaCode, phone, purpose, countryISOCode }: CodeUse, code: string): Promise<void> {
  const password = { areaCode, phone, countryCode: countryISOCode }
  if (purpose !== UseCodePurpose.register) {
    await CommonApi.verifySMSCode(new VerifyCodeRequest({ phone, areaCode, code }))
    void router.push(EnterPasswordPageRoute({ ...password, code, enterPasswordType: EnterPasswordType.reset }))
    return
  }
  const response = await LoginApi.login({
    code: phone,
    loginType: LoginType.password,
    areaCode,
    smsCode: code,
    countryCode: countryISOCode,
  })
  await AuthenticationController.enter(response)
  if (response.status === VomoLoginStatus.needPassword)
    void router.push(EnterPasswordPageRoute({ ...password, enterPasswordType: EnterPasswordType.register }))
  else if (response.status === VomoLoginStatus.incompleteInformation)
    void router.push(PerfectInfoPageRoute({ countryISOCode }))
  else if (response.status === VomoLoginStatus.normal) router.go(MainPageRoute())
}

/** Goes on with binding a number: to the new one, to its password, or to the end. */
export async function verifyCodeBind({ areaCode, phone, purpose, isNeedPwd }: CodeUse, code: string): Promise<void> {
  await CommonApi.verifySMSCode(new VerifyCodeRequest({ phone, areaCode, code }))
  if (purpose === UseCodePurpose.changePhoneVerify) {
    const { isoCode } = await CommonApi.getDefaultCountry()
    void router.pushReplacement(EnterPhonePageRoute({ countryISOCode: isoCode, isBind: true, isNeedPwd: false }))
  } else if (isNeedPwd) {
    const enterPasswordType = EnterPasswordType.register
    void router.pushReplacement(
      EnterPasswordPageRoute({ areaCode, phone, code, enterPasswordType, countryCode: 'SA', bind: true }),
    )
  } else {
    await LoginApi.bindAccount('', phone, areaCode)
    showCenterToast(tr('Successfully bound'))
    vomoSetAccountsSecurityDataProvider.invalidate()
    router.pop()
  }
}
