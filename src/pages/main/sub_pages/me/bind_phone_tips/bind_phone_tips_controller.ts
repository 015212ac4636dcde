import { formatDate } from '#/extension/ex_date'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { vomoSetAccountsSecurityDataProvider } from '#/services/state_manager/vomo_set_accounts_security_data'
import { StateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'

/** Whether the user is advised to bind a phone number. */
export class BindPhoneTipsController extends StateObject<boolean> {
  build(): boolean {
    return false
  }

  /** After a visit to the wallet: once a day, who has no number sees the advice for a while. */
  async check(): Promise<void> {
    if (!(await authenticationUIDProvider().future)) return // a sign-out has closed the wallet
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
