import { overlay } from '../../overlay/overlay'
import { router } from '../../router/app_router'
import { EnterPhonePageRoute } from '../../router/routes'
import { CommonApi } from '../../services/api/common_api'
import { AsyncStateObject } from '../../state/state_object'
import { Logger } from '../../utils/logger/logger'
import { SpUtil } from '../../utils/sp_util'
import { tr } from '../../utils/translate'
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
    return this.#mustTapPrivacyAndDo(async () => {
      try {
        await overlay.loadingWhile(this.#needCountry(), tr('Loading...'))
        void router.push(EnterPhonePageRoute({ countryISOCode: this.#isoCode }))
      } catch (error) {
        Logger.user('login_phone_entry_failed', `${(error as Error).message}`, error)
      }
    })
  }

  async #needCountry() {
    if (!this.#isoCode) await this.countryInfo()
    if (!this.#isoCode) throw new Error(tr('Network abnormality, please try again later'))
  }

  async #mustTapPrivacyAndDo(action: () => Promise<void>) {
    if (!(await this.future)) {
      const agree = await overlay.show<boolean>((close) => <VomoPrivacyToastPage onClose={close} />, {
        backDismiss: false,
      })
      if (!agree) return
      this.value = true
    }
    await action()
  }
}
export const vomoLoginPageControllerProvider = VomoLoginPageController.provider('vomoLoginPageControllerProvider')
