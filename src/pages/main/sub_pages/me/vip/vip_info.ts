import { DigitalCurrency } from '#/model/common/digital_currency'
import type { VipBlockModel, VipGradesModel, VipInfoModel } from '#/model/me/vip'
import { UserApi } from '#/services/api/user_api'
import { pay } from '#/services/payment/pay'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** The signed-in user as a VIP, what each level brings, and what it costs. */
export class VipInfo extends AsyncStateObject<VipInfoModel | null> {
  async build(): Promise<VipInfoModel | null> {
    const vip = await UserApi.getVip()
    const me = myUserInfoProvider().value?.userBaseInfo
    // He may have become one on another phone, or be one no longer.
    if (vip && me && vip.userInfo.userLevel?.vipLevel !== me.userLevel?.vipLevel)
      void myUserInfoProvider().syncMyUserInfo()
    return vip
  }

  /** Buys so many days, for the user himself or as a present. Gives whether it was done. */
  async buyVip({ id, price }: VipGradesModel, targetUid: number | null = null): Promise<boolean> {
    const isDone = await this.hold(
      pay({
        currency: DigitalCurrency.coins,
        amount: price,
        ask: async () => (await UserApi.getVip())?.grades.find((grade) => grade.id === id)?.price,
        send: () => UserApi.buyVip(id, targetUid),
      }),
    )
    if (isDone && targetUid === null) {
      this.invalidate()
      void myUserInfoProvider().syncMyUserInfo()
    }
    return isDone
  }
}
export const vipInfoProvider = VipInfo.provider('vipInfoProvider')

/** Pays for somebody who is banned. Gives whether he is free. */
export async function unBlock(uid: number, { coins, userInfo }: VipBlockModel): Promise<boolean> {
  const isDone = await pay({
    currency: DigitalCurrency.coins,
    amount: coins,
    async ask() {
      const ban = await UserApi.vipBlock(userInfo?.userNo ?? uid)
      return ban?.status === 1 ? ban.coins : undefined
    },
    send: () => UserApi.vipUnBlock(uid),
  })
  if (isDone) showCenterToast(tr('Success'))
  return isDone
}
