import { DigitalCurrency } from '#/model/common/digital_currency'
import type { DealerInfo } from '#/model/me/dealer_info'
import { CoinUserPresentRes } from '#/model/me/purse'
import { TransferResultModel } from '#/model/me/recharge'
import { UserApi } from '#/services/api/user_api'
import { HttpError } from '#/services/http/http_client'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { AsyncStateObject } from '#/state/state_object'
import { isKnownFailure } from '#/utils/report_failure'
import { serverNow } from '#/utils/server_clock'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { rateNow } from './me_wallet_proportion'
import { pay } from './pay'

interface Gift {
  targetUid: number
  goldenTicketNum: number
  remark?: string
}

type Next = (result: TransferResultModel) => unknown

const now = () => new Date(serverNow()).toISOString()

/** The gold tickets of the signed-in user; null if they aren't a coin dealer. */
export class WallerGoldenData extends AsyncStateObject<DealerInfo | null> {
  async build(): Promise<DealerInfo | null> {
    return UserApi.getDealer((await authenticationUIDProvider().future) ?? 0)
  }

  /**
   * Exchanges gold tickets of the signed-in dealer for coins, which another user receives. `coinsEach` is the rate that
   * the dealer has seen: if it has changed, nothing is exchanged. Returns whether it was done. `next` shows the result.
   */
  goldenToCoin(gift: Gift, coinsEach: number, next?: Next): Promise<boolean> {
    const loadPrice = async () =>
      (await rateNow(DigitalCurrency.goldTickets)) === coinsEach ? gift.goldenTicketNum : undefined
    return this.#give('coins', UserApi.dealerToCoin, gift, gift.goldenTicketNum * coinsEach, next, loadPrice)
  }

  /**
   * Gives gold tickets to a dealer who works for the signed-in one. Returns whether it was done. `next` shows the
   * result.
   */
  dealerTransfer(gift: Gift, next?: Next): Promise<boolean> {
    return this.#give('tickets', UserApi.dealerTransfer, gift, gift.goldenTicketNum, next)
  }

  async #give(
    what: 'coins' | 'tickets',
    order: typeof UserApi.dealerTransfer,
    { targetUid, goldenTicketNum, remark = '' }: Gift,
    num: number,
    next?: Next,
    loadPrice?: () => Promise<number | undefined>,
  ): Promise<boolean> {
    let result: TransferResultModel | null = null
    const send = async () => {
      try {
        result = await order(new CoinUserPresentRes({ targetUid, goldenTicketNum, remark }))
        return true
      } catch (error) {
        if (error instanceof HttpError || isKnownFailure(error)) throw error
        showCenterToast((error as Error).message)
        return false
      }
    }
    const isDone = await this.keepAliveDuring(
      pay({
        order: [what, targetUid, goldenTicketNum],
        send,
        currency: DigitalCurrency.goldTickets,
        amount: goldenTicketNum,
        receiver: targetUid,
        loadPrice,
        done: tr('Successful'),
        next: next && (() => next(result ?? new TransferResultModel({ num, operationTime: now() }))),
      }),
    )
    this.invalidate()
    return isDone
  }
}
export const wallerGoldenDataProvider = WallerGoldenData.provider('wallerGoldenDataProvider')

/** Whether a user is a dealer who works for the signed-in one. Only they can be given gold tickets. */
export class IsSubordinate extends AsyncStateObject<boolean> {
  constructor(readonly uid: number) {
    super()
  }

  build(): Promise<boolean> {
    return UserApi.isSubordinate(this.uid)
  }
}
export const isSubordinateProvider = IsSubordinate.provider('isSubordinateProvider')
