import { RoomScreenGiftMsg, type SendRoomGiftRequest } from '#/model/gift/room_gift'
import { confirmOutcome } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { ReplyCode } from '#/services/http/reply_code'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { sendOnce } from '#/services/send_once'
import { isMe } from '#/services/state_manager/authentication_state'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'

const explain = (error: unknown) => {
  reportFailure('gift_send_failed', 'sendGift error', error, tr('send gift error'))
  return undefined
}

/**
 * Sends a gift. Returns the response, which may be a refusal. After other failures, shows a toast and returns
 * undefined. Returns null if the same gift has no outcome yet, see `sendOnce`. Otherwise calls `onSend` before the
 * request.
 */
export function sendGift(request: SendRoomGiftRequest, onSend = () => {}) {
  const { roomId, giftId, giftCount, giftSource, targetUids } = request
  const order = ['gift', roomId, giftId, giftCount, giftSource, targetUids?.toSorted()]
  const send = () => {
    onSend()
    return requestGift(request)
  }
  return sendOnce(order, send).catch(explain)
}

/** Sends a gift. If the response gets lost, the room's push about the gift replaces it. */
async function requestGift(request: SendRoomGiftRequest) {
  const { roomId, giftId, giftCount, targetUids } = request
  let comboId: string | undefined
  const room = longLinkRoomIdHandlerProvider(roomId)
  const end = room.addSubscriber('roomScreenSendGiftComboEvent', RoomScreenGiftMsg, ({ uid, uids, ...news }) => {
    const isSame = news.gift.id === giftId && news.giftCount === giftCount
    if (isMe(uid) && isSame && (!targetUids || `${uids.toSorted()}` === `${targetUids.toSorted()}`))
      comboId = news.comboId
  })
  const look = async () => {
    if (comboId === undefined) await wait(1000)
    return comboId !== undefined && { code: ReplyCode.success, message: '', data: comboId }
  }
  return confirmOutcome(RoomApi.sendGift(request), look).finally(end)
}

/** Sends the same gift again, as often as the user has tapped the combo button. Otherwise it is like `sendGift`. */
export const sendCombo = (request: SendRoomGiftRequest) => RoomApi.sendGift(request).catch(explain)
