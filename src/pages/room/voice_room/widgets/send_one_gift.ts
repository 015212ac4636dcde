import { useState } from 'react'
import { envProvider } from '#/config/env'
import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { ask } from '#/services/actions'
import { ReplyCode } from '#/services/http/reply_code'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { sendGift } from '#/services/room_manager/gift/send_gift'
import { roomMicDataListProvider, uidOn } from '#/services/room_manager/mic_area/room_mic_data_list'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showToast } from '#/widgets/vomo_toast'

/**
 * Returns a function that sends one gift to everybody on a seat, and whether a request is in flight. Meanwhile, further
 * calls do nothing.
 */
export function useSendOneGift(roomId: string) {
  const [isSending, setSending] = useState(false)
  const send = async (giftId: number, price: number) => {
    if (isSending) return
    setSending(true)
    await sendOneGift(roomId, giftId, price)
    setSending(false)
  }
  return [send, isSending] as const
}

/** Sends one gift to each user on a seat. Resolves after the response, when a failure has been shown to the user. */
async function sendOneGift(roomId: string, giftId: number, price: number): Promise<void> {
  const seats = await ask(roomMicDataListProvider(roomId).ensureLoaded())
  if (!seats) return
  const targetUids = seats.flatMap((seat) => uidOn(seat) ?? [])
  if (!targetUids.length) return showToast(tr('no user to send gift'))
  const request = new SendRoomGiftRequest({
    targetUids,
    sendType: SendType.onMic,
    roomId,
    giftId,
    giftCount: 1,
    giftSource: 1,
    comboId: '',
    comboCount: 1,
    price,
    userBackpackId: null,
  })
  const end = isGivingProvider().begin()
  const reply = await sendGift(request)
  const message = reply?.message ?? ''
  if (reply?.code === ReplyCode.fewCoins) void offerRecharge(message)
  else if (reply && reply.code !== ReplyCode.success && message) showToast(message)
  if (reply?.code === ReplyCode.giftNotice) await VomoGeneralDialog.ask({ headline: message })
  meWallerDataProvider.existing()?.refresh()
  end()
}

async function offerRecharge(desc: string) {
  if (await VomoGeneralDialog.ask({ headline: tr('Tips'), desc, confirm: tr('Recharge') }))
    LinkHandle.openOwnPage(envProvider().state.walletUrl)
}
