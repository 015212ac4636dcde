import { GetSMSCodeRequest, type GetSMSPurpose, LoginType, VerifyCodeRequest } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import { EnterPasswordPageRoute, EnterPhonePageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { EnterPasswordType, GetSMSType, UseCodePurpose } from '#/router/sms_code'
import { act, ask } from '#/services/actions'
import { CommonApi } from '#/services/api/common_api'
import { LoginApi } from '#/services/api/login_api'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { vomoSetAccountsSecurityDataProvider } from '#/services/state_manager/vomo_set_accounts_security_data'
import { CryptUtil } from '#/utils/crypt_util'
import { tr, translation } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Requests a verification code for a phone number. Returns true if the server sends one. */
export async function requestCode(
  areaCode: string,
  phone: string,
  purpose: GetSMSPurpose,
  type: GetSMSType,
): Promise<boolean> {
  const { language } = translation.state
  const request = new GetSMSCodeRequest({ phone, areaCode, purpose, type: numbers[type], language })
  return act(`send_code ${areaCode} ${phone}`, [request], CommonApi.getSMSCode, {
    done: tr('Requested, please be patient.'),
  })
}
const numbers = { [GetSMSType.none]: 0, [GetSMSType.sms]: 1, [GetSMSType.whatsapp]: 2 }

/** The phone number and the purpose for which a verification code was requested. */
export interface CodeUse {
  areaCode: string
  phone: string
  purpose: UseCodePurpose
  countryISOCode: string
  isNeedPwd: boolean
}

/**
 * Checks a verification code during the sign-in. Signs in a user with a new phone number. A user who has an account can
 * choose a new password instead. Returns false if the code is wrong or can't be checked.
 */
export async function verifyCode(use: CodeUse, code: string): Promise<boolean> {
  const { areaCode, phone, purpose, countryISOCode } = use
  const password = { areaCode, phone, countryCode: countryISOCode }
  if (purpose !== UseCodePurpose.register) {
    if (!(await isRight(use, code))) return false
    void router.push(EnterPasswordPageRoute({ ...password, code, enterPasswordType: EnterPasswordType.reset }))
    return true
  }
  const account = { code: phone, loginType: LoginType.password, areaCode, smsCode: code, countryCode: countryISOCode }
  const status = (await AuthenticationController.signIn(account))?.status
  if (status === VomoLoginStatus.needPassword)
    void router.push(EnterPasswordPageRoute({ ...password, enterPasswordType: EnterPasswordType.register }))
  else if (status === VomoLoginStatus.incompleteInformation) void router.push(PerfectInfoPageRoute({ countryISOCode }))
  else if (status === VomoLoginStatus.normal) router.go(MainPageRoute())
  return status !== undefined
}

/**
 * Checks a verification code while the user binds a phone number, then continues with the next step: the new number,
 * its password, or the binding itself. Returns false if that fails.
 */
export async function verifyCodeBind(use: CodeUse, code: string): Promise<boolean> {
  const { areaCode, phone, purpose, isNeedPwd } = use
  if (!(await isRight(use, code))) return false
  if (purpose === UseCodePurpose.changePhoneVerify) {
    const country = await ask(CommonApi.getDefaultCountry())
    const countryISOCode = country?.isoCode ?? use.countryISOCode
    void router.pushReplacement(EnterPhonePageRoute({ countryISOCode, isBind: true, isNeedPwd: false }))
  } else if (isNeedPwd) {
    const enterPasswordType = EnterPasswordType.register
    void router.pushReplacement(
      EnterPasswordPageRoute({ areaCode, phone, code, enterPasswordType, countryCode: 'SA', bind: true }),
    )
  } else return bindPhone(areaCode, phone, '')
  return true
}

const isRight = ({ areaCode, phone }: CodeUse, code: string) =>
  ask(CommonApi.verifySMSCode(new VerifyCodeRequest({ phone, areaCode, code })).then(() => true))

/** Binds a phone number to the signed-in account. `password` is empty if the number replaces an older one. */
export function bindPhone(areaCode: string, phone: string, password: string): Promise<boolean> {
  const bind = async (areaCode: string, phone: string, password: string) => {
    await LoginApi.bindAccount(password && (await CryptUtil.encrypt(password)), phone, areaCode)
    vomoSetAccountsSecurityDataProvider.invalidate()
  }
  const done = tr('Successfully bound')
  return act('bind_phone', [areaCode, phone, password], bind, {
    done,
    next() {
      showCenterToast(done)
      router.pop()
    },
  })
}
