import type { SignUpInfoListItemModel, SignUpInfoListModel } from '#/model/me/daily_reward'
import { UserApi } from '#/services/api/user_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { myRankProvider } from '#/services/state_manager/my_user_info'
import { DailyState } from './daily_state'

interface SignUpInfoData {
  readonly signedToday: boolean
  readonly listModel?: SignUpInfoListModel
  readonly todayItem?: SignUpInfoListItemModel
}

/** The daily check-in of the signed-in user. */
export class SignUpInfo extends DailyState<SignUpInfoData> {
  protected async load(): Promise<SignUpInfoData> {
    this.watch(myRankProvider())
    const listModel = await UserApi.signInfo()
    const before = this.value ?? { signedToday: false }
    if (!listModel?.signInfos?.length) return before
    const todayItem = listModel.signInfos.findLast(({ thisDay }) => thisDay)
    return { ...before, listModel, ...(todayItem && { todayItem, signedToday: todayItem.signed }) }
  }

  /** Checks in. Returns true if the server has booked it. */
  signUp(): Promise<boolean> {
    return this.keepAliveDuring(this.#signUp())
  }

  async #signUp(): Promise<boolean> {
    const daysOf = (info: SignUpInfoData) => info.listModel?.continuousDays ?? 0
    const before = daysOf(this.value ?? (await this.future))
    // If the next day has already begun, only the number of days shows that the check-in was booked.
    const isBooked = await this.resultOf(UserApi.sign(), (info) => info.signedToday || daysOf(info) > before)
    if (!isBooked) return false
    this.setTemporarily({ ...this.value, signedToday: true })
    meWallerDataProvider.existing()?.refresh()
    await this.refresh()
    return true
  }
}
export const signUpInfoProvider = SignUpInfo.provider('signUpInfoProvider', { keepAlive: true })
