import { VomoGameFaceWidget } from '#/pages/room/voice_room/widgets/mic_area/vomo_game_face'
import { faceListDataProProvider } from '#/services/room_manager/mic_area/emoji_provider'
import { useWatch } from '#/state/use_state_object'
import type { ChatItemProps } from './chat_items'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

/** Chat message: a face (an animated emoji or a small game) that a user has sent. */
export function VomoChatBigFaceMsgItem({ roomId, message: { from, msg, msgID } }: ChatItemProps) {
  const faces = faceListDataProProvider()
  useWatch(faces)
  const face = faces.find(msg)
  if (!from || !face) return null
  return (
    <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
      <VomoGameFaceWidget id={msgID ?? ''} face={face} />
    </VomoRoomChatUserInfoWidget>
  )
}
