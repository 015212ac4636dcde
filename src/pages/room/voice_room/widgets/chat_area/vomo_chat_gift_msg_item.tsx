import { SendGiftMsgModel, SendType } from '#/model/gift/room_gift'
import { readJson } from '#/utils/read_json'
import { tr } from '#/utils/translate'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import type { ChatItemProps } from './chat_items'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

/** Chat message: a user has sent a gift. */
export function VomoChatGiftMsgItem({ roomId, message: { from, msg } }: ChatItemProps) {
  const gift = SendGiftMsgModel.fromJson(readJson(msg))
  return (
    from && (
      <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
        <div className="flex h-86 flex-col justify-between rounded-w-12 bg-white/10 p-10">
          <p className="flex gap-4 text-white/90 sp-10">
            <span className="text-white/60">{tr('to')}</span>
            <bdi className="max-w-140 truncate">{receiverOf(gift)}</bdi>
          </p>
          <div className="flex items-center gap-8">
            <VomoCustomLoaderNetworkImage src={gift.giftIcon} size={44} />
            <p dir="ltr" className="flex flex-col font-semibold sp-12">
              x{gift.giftNum}
              {gift.isCombo === 1 && (
                <span className="bg-linear-to-b from-[#fff3b0] to-[#ff9d2e] bg-clip-text text-transparent italic leading-[calc(22*var(--w))]">
                  {tr('Combo x')}
                  {gift.comboTimes}
                </span>
              )}
            </p>
          </div>
        </div>
      </VomoRoomChatUserInfoWidget>
    )
  )
}

function receiverOf({ sendType, receivingGiftsPeople, targetUser }: SendGiftMsgModel): string {
  if (sendType === SendType.onMic) return tr('All Mic')
  if (sendType === SendType.onRoom) return tr('All Room')
  if (sendType === SendType.multi) return tr('{} People', receivingGiftsPeople ?? 0)
  return targetUser?.nick ?? ''
}
