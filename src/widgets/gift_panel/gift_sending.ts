import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { overlay } from '#/overlay/overlay'
import { ReplyCode } from '#/services/http/reply_code'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { comboButtonProvider } from '#/services/room_manager/combo/combo_button'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { sendGift } from '#/services/room_manager/gift/send_gift'
import { StateObject } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showCenterToast, showToast } from '#/widgets/vomo_toast'
import { giftPanelSelectedStateProvider, tabGiftListProvider } from './choice/gift_list'
import { giftAudienceProvider, selectedGiftTargetProvider, selectedGiftUsersProvider } from './choice/gift_receivers'
import { giftSendCountProvider, selectedGiftProvider } from './choice/selected_gift'
import { showGiftPanel } from './show_gift_panel'
import { VomoRechargeCoinsAlter } from './vomo_recharge_coins_alter'

const [COINS, BACKPACK] = [1, 2]
/**
 * While a gift is being sent, further taps are ignored as accidental for this time, in milliseconds. After that, a tap
 * shows a toast that the payment is in progress.
 */
const SECOND_TAP = 1000

interface Receivers {
  sendType: SendType
  /** Ids of the users who get the gift; null for everybody in the room, and empty if there is nobody. */
  uids: readonly number[] | null
  /** Number of receivers, or 0 if it is unknown. With 0, only the server checks whether the user has enough coins. */
  count: number
}

/**
 * Sends the selected gift of a gift panel. The state is true while the request is in flight; further taps then don't
 * send anything. A panel that is opened again has a new object, so a slow response doesn't block it.
 */
export class GiftSending extends StateObject<boolean> {
  #since = 0

  constructor(
    readonly roomId: string,
    readonly uid?: number,
  ) {
    super()
  }

  build(): boolean {
    return false
  }

  /**
   * Sends the selected gift, and then calls `close` to close the panel, even if the gift was refused. If the user has
   * too few coins, the wallet opens instead.
   */
  async send(close: () => void): Promise<void> {
    if (this.state) {
      if (Date.now() - this.#since > SECOND_TAP) showCenterToast(tr('In payment'))
      return
    }
    const { roomId } = this
    const gift = selectedGiftProvider(roomId).state
    const giftCount = giftSendCountProvider(roomId).state
    const isFromBackpack = giftPanelSelectedStateProvider().tab?.isBackpack ?? false
    const { sendType, uids, count } = this.#receivers
    const total = count * giftCount
    const refuse = (reason: string) => {
      close()
      showToast(reason)
    }
    if (uids?.length === 0) return refuse(tr('no user to send gift'))
    if (!gift) return isFromBackpack ? showCenterToast(tr('Please choose a gift')) : close()
    if (isFromBackpack) {
      if ((gift.amount ?? 0) < total) return refuse(tr('not enough gift'))
    } else if ((meWallerDataProvider().value?.coin ?? Infinity) < gift.price * total) {
      refuse(tr('not enough coin'))
      return this.#recharge()
    }
    const request = new SendRoomGiftRequest({
      targetUids: uids,
      sendType,
      roomId,
      giftId: gift.id,
      giftCount,
      giftSource: isFromBackpack ? BACKPACK : COINS,
      comboId: '',
      comboCount: 1,
      price: gift.price,
      userBackpackId: gift.userBackpackId,
    })
    const isCombo = isFromBackpack ? gift.isCombo > 0 : gift.isCombo === 1
    this.state = true
    this.#since = Date.now()
    const end = isGivingProvider().begin()
    if (await this.#order(request, isCombo)) close()
    end()
    this.state = false
  }

  get #receivers(): Receivers {
    if (this.uid) return { sendType: SendType.single, uids: [this.uid], count: 1 }
    const target = selectedGiftTargetProvider(this.roomId).state
    if (target === 'all_room') {
      const audience = giftAudienceProvider(this.roomId).state
      return { sendType: SendType.onRoom, uids: audience === 0 ? [] : null, count: audience ?? 0 }
    }
    const uids = selectedGiftUsersProvider(this.roomId).state
    const count = uids.length
    return {
      sendType: target === 'all_mic' ? SendType.onMic : count > 1 ? SendType.multi : SendType.single,
      uids,
      count,
    }
  }

  /**
   * Sends the request. Returns true if the panel should close, also after a failure. It stays open if the same gift
   * has no outcome yet, or if the user declines a notice from the server.
   */
  async #order(request: SendRoomGiftRequest, isCombo: boolean): Promise<boolean> {
    let showButton = (_: SendRoomGiftRequest) => {}
    const reply = await sendGift(request, () => {
      showButton = comboButtonProvider(this.roomId).hideWhileSending()
    })
    if (reply === null) return false
    if (reply?.code === ReplyCode.success) {
      if (isCombo) showButton(request.copyWith({ comboId: `${reply.data ?? ''}` }))
    } else if (reply?.message) showToast(reply.message)
    if (reply?.code === ReplyCode.giftNotice && !(await VomoGeneralDialog.ask({ headline: reply.message })))
      return false
    meWallerDataProvider().refresh()
    tabGiftListProvider.existing()?.refresh()
    return true
  }

  /**
   * Opens the wallet. When it closes, the gift panel opens again with the same selection, unless the user has gone to
   * another page.
   */
  async #recharge() {
    const { roomId, uid } = this
    const choice = [selectedGiftProvider(roomId), giftSendCountProvider(roomId), selectedGiftUsersProvider(roomId)]
    const holds = choice.map((state) => state.listen())
    const { page } = overlay.state
    await VomoRechargeCoinsAlter.show()
    if (overlay.state.page === page) showGiftPanel({ roomId, uid })
    for (const end of holds) end()
  }
}
export const giftSendingProvider = GiftSending.provider('giftSendingProvider')
