import { useWatch } from '../../../../../state/use_state_object'
import { faceListDataProProvider } from '../../../../../widgets/emoji_picker/emoji_provider'
import { VomoGameFaceWidget } from '../mic_area/vomo_game_face'
import type { ChatItemProps } from './chat_items'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

/** A face that a user has sent. Games need a player of their own. */
export function VomoChatBigFaceMsgItem({ roomId, message: { from, msg } }: ChatItemProps) {
  const faces = faceListDataProProvider()
  useWatch(faces)
  const face = faces.find(msg)
  if (!from || !face || face.isGame) return null
  return (
    <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
      <VomoGameFaceWidget face={face} />
    </VomoRoomChatUserInfoWidget>
  )
}
