import { LoginType } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { googleSignIn } from '#/platform/google_sign_in'
import { router } from '#/router/app_router'
import { EnterPhonePageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { CommonApi } from '#/services/api/common_api'
import { ask } from '#/services/deeds'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { AsyncStateObject } from '#/state/state_object'
import { lasting } from '#/utils/sharing'
import { SpUtil } from '#/utils/sp_util'
import { VomoPrivacyToastPage } from './vomo_privacy_toast_page'

/** Whether the user agrees to the terms, and the ways to sign in, which all ask for that first. */
export class VomoLoginPageController extends AsyncStateObject<boolean> {
  #country = lasting(async () => (await CommonApi.getDefaultCountry()).isoCode)

  build(): Promise<boolean> {
    return SpUtil.getBool('last_login_privacy_status', false)
  }

  /** Fetches the default country ahead of the phone page. */
  countryInfo(): void {
    void this.#country()
  }

  async onPrivacyTap(): Promise<void> {
    const isAgreed = !(await this.future)
    await SpUtil.setBool('last_login_privacy_status', isAgreed)
    this.value = isAgreed
  }

  async signWithPhone(): Promise<void> {
    const countryISOCode = (await this.#agrees()) && (await ask(this.#country()))
    if (countryISOCode) void router.push(EnterPhonePageRoute({ countryISOCode }))
  }

  async signWithGoogle(): Promise<void> {
    const code = (await this.#agrees()) && (await ask(googleSignIn.signIn()))
    if (!code) return
    const response = await AuthenticationController.signIn({ code, loginType: LoginType.google })
    googleSignIn.signOut().catch(() => {})
    const isNew = response?.status === VomoLoginStatus.incompleteInformation
    if (response) router.go(isNew ? PerfectInfoPageRoute({ countryISOCode: await this.#country() }) : MainPageRoute())
  }

  /** Whether the user agrees, or does so now. */
  async #agrees(): Promise<boolean> {
    if (await this.future) return true
    const isAgreed = !!(await overlay.show<boolean>((close) => <VomoPrivacyToastPage onClose={close} />, {
      backDismiss: false,
    }))
    if (isAgreed) this.value = true
    return isAgreed
  }
}
export const vomoLoginPageControllerProvider = VomoLoginPageController.provider('vomoLoginPageControllerProvider')
