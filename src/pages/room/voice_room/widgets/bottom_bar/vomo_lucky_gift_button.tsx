import { useState } from 'react'
import { envProvider } from '../../../../../config/env'
import type { GiftModel } from '../../../../../model/gift/gift'
import { SendRoomGiftRequest, SendType } from '../../../../../model/gift/room_gift'
import { RoomApi } from '../../../../../services/api/room_api'
import { roomMicDataListProvider } from '../../../../../services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '../../../../../state/use_state_object'
import { LinkHandle } from '../../../../../utils/link_handle'
import { tr } from '../../../../../utils/translate'
import { Carousel } from '../../../../../widgets/carousel'
import { VomoCustomLoaderNetworkImage } from '../../../../../widgets/network_image'
import { VomoGeneralDialog } from '../../../../../widgets/vomo_general_dialog'
import { showToast } from '../../../../../widgets/vomo_toast'
import { vomoLuckyGiftControllerProvider } from './vomo_lucky_gift_controller'

const SENT = 200
const FEW_COINS = 10003
const NOTICE = 10203

/** Shows the lucky gifts in turn. A tap sends the one that is there. */
export function VomoLuckyGiftButton({ roomId }: { roomId: string }) {
  const gifts = useWatch(vomoLuckyGiftControllerProvider()).value
  const [isSending, setSending] = useState(false)
  if (!gifts?.length) return null

  const send = async (gift: GiftModel) => {
    if (isSending) return
    setSending(true)
    await sendOne(roomId, gift)
    setSending(false)
  }
  return (
    <div className="size-36 overflow-clip rounded-full bg-white/20">
      <Carousel autoplay={3000} duration={300}>
        {gifts.map((gift) => (
          <button
            key={gift.id}
            aria-label={`${tr('Send')}: ${gift.name}`}
            aria-busy={isSending}
            className="flex size-full items-center justify-center transition-transform active:scale-90 aria-busy:animate-pulse"
            onClick={() => send(gift)}
          >
            <VomoCustomLoaderNetworkImage src={gift.icon} size={25} />
          </button>
        ))}
      </Carousel>
    </div>
  )
}

/** One for each user on a seat, or for the whole room when nobody sits. Ends when the user has seen the outcome. */
async function sendOne(roomId: string, { id: giftId, price }: GiftModel): Promise<void> {
  const uids = roomMicDataListProvider(roomId).onMicList.map((seat) => seat.roomUserBaseDto!.userBase.uid)
  const request = new SendRoomGiftRequest({
    targetUids: uids.length ? uids : null,
    sendType: uids.length ? SendType.onMic : SendType.onRoom,
    roomId,
    giftId,
    giftCount: 1,
    giftSource: 1,
    comboId: '',
    comboCount: 1,
    price,
    userBackpackId: null,
  })
  const reply = await RoomApi.sendGift(request)
  if (!reply || reply.code === SENT) return
  const message = reply.message ?? ''
  if (reply.code === FEW_COINS) void offerRecharge(message)
  else if (message) showToast(message)
  if (reply.code === NOTICE) await VomoGeneralDialog.ask({ headline: message })
}

async function offerRecharge(desc: string) {
  if (await VomoGeneralDialog.ask({ headline: tr('Tips'), desc, confirm: tr('Recharge') }))
    LinkHandle.openOwnPage(envProvider().state.walletUrl)
}
