import type { SendRoomGiftRequest } from '#/model/gift/room_gift'
import { RoomApi } from '#/services/api/room_api'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'

/** Sends a gift. Gives the server's answer, which may be a refusal, or nothing after a failure, of which the user is told. */
export const sendGift = (request: SendRoomGiftRequest) =>
  RoomApi.sendGift(request).catch((error) => {
    reportFailure('gift_send_failed', 'sendGift error', error, tr('send gift error'))
    return null
  })
