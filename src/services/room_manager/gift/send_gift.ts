import type { SendRoomGiftRequest } from '#/model/gift/room_gift'
import { RoomApi } from '#/services/api/room_api'
import { sendOnce } from '#/services/payment/pay'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'

const explain = (error: unknown) => {
  reportFailure('gift_send_failed', 'sendGift error', error, tr('send gift error'))
  return null
}

/**
 * Sends a gift. Returns the response, which may be a refusal. After other failures, shows a toast and returns null.
 * Returns undefined if the same gift has no outcome yet, see `sendOnce`.
 */
export function sendGift(request: SendRoomGiftRequest) {
  const { roomId, giftId, giftCount, giftSource, targetUids } = request
  const order = ['gift', roomId, giftId, giftCount, giftSource, targetUids?.toSorted()]
  return sendOnce(order, () => RoomApi.sendGift(request)).catch(explain)
}

/** Sends the same gift again, as often as the user has tapped the combo button. Otherwise it is like `sendGift`. */
export const sendCombo = (request: SendRoomGiftRequest) => RoomApi.sendGift(request).catch(explain)
