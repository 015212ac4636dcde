import { LoginType } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { googleSignIn } from '#/platform/google_sign_in'
import { router } from '#/router/app_router'
import { EnterPhonePageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { CommonApi } from '#/services/api/common_api'
import { LoginApi } from '#/services/api/login_api'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { AsyncStateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { reportFailure } from '#/utils/report_failure'
import { SpUtil } from '#/utils/sp_util'
import { VomoPrivacyToastPage } from './vomo_privacy_toast_page'

/** Whether the user agrees to the terms, and the ways to sign in, which all ask for that first. */
export class VomoLoginPageController extends AsyncStateObject<boolean> {
  #isoCode = ''

  build(): Promise<boolean> {
    return SpUtil.getBool('last_login_privacy_status', false)
  }

  /** Fetches the default country ahead of the phone page. */
  async countryInfo(): Promise<void> {
    try {
      this.#isoCode = (await CommonApi.getDefaultCountry()).isoCode
    } catch (error) {
      Logger.user('login_phone_entry_failed', 'countryInfo error', error)
    }
  }

  async onPrivacyTap(): Promise<void> {
    const isAgreed = !(await this.future)
    await SpUtil.setBool('last_login_privacy_status', isAgreed)
    this.value = isAgreed
  }

  signWithPhone(): Promise<void> {
    return this.#mustTapPrivacyAndDo('login_phone_entry_failed', async () => {
      void router.push(EnterPhonePageRoute({ countryISOCode: await this.#country() }))
    })
  }

  signWithGoogle(): Promise<void> {
    return this.#mustTapPrivacyAndDo('login_google_failed', async () => {
      try {
        const code = await googleSignIn.signIn()
        if (!code) return
        const response = await LoginApi.login({ code, loginType: LoginType.google })
        await AuthenticationController.enter(response)
        const isNew = response.status === VomoLoginStatus.incompleteInformation
        router.go(isNew ? PerfectInfoPageRoute({ countryISOCode: await this.#country() }) : MainPageRoute())
      } finally {
        googleSignIn.signOut().catch(() => {})
      }
    })
  }

  async #country(): Promise<string> {
    return this.#isoCode || (await CommonApi.getDefaultCountry()).isoCode
  }

  async #mustTapPrivacyAndDo(failure: string, action: () => Promise<void>) {
    if (!(await this.future)) {
      const agree = await overlay.show<boolean>((close) => <VomoPrivacyToastPage onClose={close} />, {
        backDismiss: false,
      })
      if (!agree) return
      this.value = true
    }
    try {
      await overlay.loadingWhile(action())
    } catch (error) {
      reportFailure(failure, 'sign-in error', error)
    }
  }
}
export const vomoLoginPageControllerProvider = VomoLoginPageController.provider('vomoLoginPageControllerProvider')
