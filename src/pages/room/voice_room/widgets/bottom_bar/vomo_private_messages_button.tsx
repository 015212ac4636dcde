import { VomoConversationListInRoom } from '#/pages/room/voice_room/vomo_conversation_list_in_room'
import { conversationUnreadCountProvider } from '#/services/im/conversation_list'
import { vomoIMConnectStatuProvider } from '#/services/im/im_manager'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { reconnectIm } from '#/widgets/chat/vomo_im_connect_widget'
import { BottomBarButton } from './bottom_bar_button'

/** Opens the private conversations. While the message service is disconnected, a tap reconnects it instead. */
export function VomoPrivateMessagesButton({ roomId }: { roomId: string }) {
  const isConnected = useWatch(vomoIMConnectStatuProvider()) === 0
  const unread = useWatch(conversationUnreadCountProvider()).value ?? 0
  return (
    <BottomBarButton
      roomId={roomId}
      aria-label={tr('Message')}
      picture="assets/images/ic_room_im.webp"
      golden="assets/images/ic_room_im_yellow.webp"
      onClick={isConnected ? VomoConversationListInRoom.show : reconnectIm}
    >
      {isConnected ? (
        unread > 0 && <i className="absolute start-28 top-0 size-8 rounded-full bg-badge" />
      ) : (
        <AssetGenImage src="assets/images/badge.webp" className="absolute start-28 top-0 size-16" />
      )}
    </BottomBarButton>
  )
}
