import { DigitalCurrency } from '#/model/common/digital_currency'
import type { VipBlockModel, VipGradesModel, VipInfoModel } from '#/model/me/vip'
import { UserApi } from '#/services/api/user_api'
import { pay } from '#/services/payment/pay'
import { FreshState } from '#/services/state_manager/fresh_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { Notifier } from '#/state/notifier'
import { tr } from '#/utils/translate'

const vipUntil = async () => {
  const { endTime, timeProtection } = (await UserApi.getVip())?.userVipInfo ?? {}
  return timeProtection ? undefined : `${endTime}`
}
const vipLevelOf = async (uid: number) => `${(await UserApi.getUser(uid)).userBaseInfo.userLevel?.vipLevel}`

/** VIP status of the signed-in user, with the privileges of each level and the prices. */
export class VipInfo extends FreshState<VipInfoModel | null> {
  protected async load(): Promise<VipInfoModel | null> {
    const vip = await UserApi.getVip()
    const me = myUserInfoProvider().value?.userBaseInfo
    // The profile has an old VIP level, for example after a purchase on another phone.
    if (vip && me && vip.userInfo.userLevel?.vipLevel !== me.userLevel?.vipLevel)
      void myUserInfoProvider().syncMyUserInfo()
    return vip
  }

  /**
   * Buys VIP days for the signed-in user, or for `targetUid` as a present. Returns false if they weren't bought, for
   * example because the price has changed.
   */
  async buyVip({ id, price }: VipGradesModel, targetUid: number | null = null, next?: () => void): Promise<boolean> {
    const isDone = await this.keepAliveDuring(
      pay({
        order: ['vip', id, targetUid],
        send: () => UserApi.buyVip(id, targetUid),
        currency: DigitalCurrency.coins,
        amount: price,
        loadPrice: () => this.#priceNow(id),
        effect: () => (targetUid === null ? vipUntil() : vipLevelOf(targetUid)),
        done: tr('Success'),
        next,
      }),
    )
    if (isDone && targetUid === null) {
      this.invalidate()
      void myUserInfoProvider().syncMyUserInfo()
    }
    return isDone
  }

  /**
   * Loads the current price of a product. Returns undefined if it is no longer sold. Also updates the VIP state, so
   * that the user sees a changed price.
   */
  async #priceNow(id: number): Promise<number | undefined> {
    const vip = await UserApi.getVip()
    if (vip) this.value = vip
    return vip?.grades.find((grade) => grade.id === id)?.price
  }
}
export const vipInfoProvider = VipInfo.provider('vipInfoProvider')

/** Ban of the user whom `find` has looked up. VIPs from level 6 on can pay coins to lift it. */
export class Ban extends Notifier<VipBlockModel | null> {
  async find(userNo: number): Promise<VipBlockModel | null> {
    this.state = await UserApi.vipBlock(userNo)
    return this.state
  }

  get isOn(): boolean {
    return this.state?.status === 1
  }

  /** Pays coins to lift the ban. Returns false if it wasn't lifted, for example because the price has changed. */
  lift(uid: number): Promise<boolean> {
    const { coins = 0, userInfo } = this.state ?? {}
    return pay({
      order: ['ransom', uid],
      send: () => UserApi.vipUnBlock(uid),
      currency: DigitalCurrency.coins,
      amount: coins,
      effect: async () => `${(await UserApi.vipBlock(userInfo?.userNo ?? uid))?.status}`,
      loadPrice: async () => {
        const ban = await this.find(userInfo?.userNo ?? uid)
        return this.isOn ? ban?.coins : undefined
      },
      done: tr('Success'),
    })
  }
}
