import { LoginType } from '#/model/login/login'
import { VomoLoginStatus } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { googleSignIn } from '#/platform/google_sign_in'
import { router } from '#/router/app_router'
import { EnterPhonePageRoute, MainPageRoute, PerfectInfoPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { CommonApi } from '#/services/api/common_api'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { AsyncStateObject } from '#/state/state_object'
import { memoizeAsync } from '#/utils/async_tasks'
import { SpUtil } from '#/utils/sp_util'
import { VomoPrivacyToastPage } from './vomo_privacy_toast_page'

/** Whether the user agrees to the terms. All sign-in methods ask for that first. */
export class VomoLoginPageController extends AsyncStateObject<boolean> {
  #country = memoizeAsync(async () => (await CommonApi.getDefaultCountry()).isoCode)

  build(): Promise<boolean> {
    return SpUtil.getBool('last_login_privacy_status', false)
  }

  /** Loads the user's default country in advance. The page for the phone number needs it. */
  countryInfo(): void {
    void this.#country()
  }

  async onPrivacyTap(): Promise<void> {
    const isAgreed = !(await this.future)
    await SpUtil.setBool('last_login_privacy_status', isAgreed)
    this.value = isAgreed
  }

  signWithPhone(): Promise<void> {
    return this.#signIn(async () => {
      const countryISOCode = await ask(this.#country())
      if (countryISOCode) void router.push(EnterPhonePageRoute({ countryISOCode }))
    })
  }

  signWithGoogle(): Promise<void> {
    return this.#signIn(async () => {
      const code = await ask(googleSignIn.signIn())
      if (!code) return
      const response = await AuthenticationController.signIn({ code, loginType: LoginType.google })
      googleSignIn.signOut().catch(() => {})
      if (response?.status === VomoLoginStatus.incompleteInformation)
        router.go(PerfectInfoPageRoute({ countryISOCode: (await ask(this.#country())) ?? 'SA' }))
      else if (response) router.go(MainPageRoute())
    })
  }

  #isSigningIn = false
  /**
   * Runs a sign-in method if the user agrees to the terms. Ignores further taps until it ends, because a second method
   * could navigate away from the page that the first has opened.
   */
  async #signIn(way: () => Promise<void>): Promise<void> {
    if (this.#isSigningIn) return
    this.#isSigningIn = true
    try {
      if (await this.#agrees()) await way()
    } finally {
      this.#isSigningIn = false
    }
  }

  /** Returns true if the user agrees to the terms. Asks them if they haven't agreed yet. */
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
