import type { SendRoomGiftRequest } from '#/model/gift/room_gift'
import { RoomApi } from '#/services/api/room_api'
import { openPaymentsProvider } from '#/services/payment/open_payments'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/**
 * Longest time that a gift counts as being sent, in milliseconds from its request. Matters if the app is restarted
 * before the response arrives.
 */
const LATEST = 30_000

/** Returns whether the same gift is still being sent, maybe since before a restart of the app. If so, shows a toast. */
export async function isBeingSent(request: SendRoomGiftRequest): Promise<boolean> {
  const isOpen = !!(await openPaymentsProvider().find(request))
  if (isOpen) showCenterToast(tr('In payment'))
  return isOpen
}

/** Sends a gift. Returns the response, which may be a refusal. After other failures, shows a toast and returns null. */
export const sendGift = (request: SendRoomGiftRequest) =>
  openPaymentsProvider()
    .make(request, LATEST, () => RoomApi.sendGift(request))
    .catch((error) => {
      reportFailure('gift_send_failed', 'sendGift error', error, tr('send gift error'))
      return null
    })
