import type { SendRoomGiftRequest } from '#/model/gift/room_gift'
import { RoomApi } from '#/services/api/room_api'
import { openPaymentsProvider } from '#/services/payment/open_payments'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Milliseconds in which a gift counts as open after a restart. The request itself has ended by then. */
const LATEST = 30_000

/** Whether the same gift is on its way, also one that was sent before a restart. The user is told so. */
export async function isBeingSent(request: SendRoomGiftRequest): Promise<boolean> {
  const isOpen = !!(await openPaymentsProvider().find(request))
  if (isOpen) showCenterToast(tr('In payment'))
  return isOpen
}

/** Sends a gift. Returns the server's response, which may be a refusal, or null after a failure, of which the user is told. */
export const sendGift = (request: SendRoomGiftRequest) =>
  openPaymentsProvider()
    .make(request, LATEST, () => RoomApi.sendGift(request))
    .catch((error) => {
      reportFailure('gift_send_failed', 'sendGift error', error, tr('send gift error'))
      return null
    })
