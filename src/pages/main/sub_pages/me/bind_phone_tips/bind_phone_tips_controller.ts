import { formatDate } from '#/extension/ex_date'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { vomoSetAccountsSecurityDataProvider } from '#/services/state_manager/vomo_set_accounts_security_data'
import { StateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'

/** True while the user sees the tip that they should bind a phone number to their account. */
export class BindPhoneTipsController extends StateObject<boolean> {
  build(): boolean {
    return false
  }

  /**
   * Shows the tip for 5 seconds if the user's account has no phone number, but only once a day. Called when they return
   * from the wallet.
   */
  async check(): Promise<void> {
    if (!(await authenticationUIDProvider().future)) return // the wallet was closed because the user signed out
    const key = `bind_phone_tips_show_count_${formatDate(new Date(), 'yyyy-MM-dd')}`
    if ((await SpUtil.getInt(key)) > 0) return
    vomoSetAccountsSecurityDataProvider.invalidate()
    const accounts = await vomoSetAccountsSecurityDataProvider().future.catch(() => [])
    if (!accounts.some(({ isPhone, isBanding }) => isPhone && isBanding === false)) return
    this.state = true
    this.after(5000, () => this.hide())
    void SpUtil.setInt(key, 1)
  }

  hide(): void {
    this.state = false
  }
}
export const bindPhoneTipsControllerProvider = BindPhoneTipsController.provider('bindPhoneTipsControllerProvider')
