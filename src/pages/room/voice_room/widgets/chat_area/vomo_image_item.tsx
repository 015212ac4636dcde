import { isMe } from '#/services/state_manager/authentication_state'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { CheckedImage } from '#/widgets/pictures/checked_image'
import type { ChatItemProps } from './chat_items'
import { PictureStatus, reSendImageMsg } from './room_picture'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

/**
 * Chat message: a picture. Its sender also sees whether it is still being sent, and can send it again after a failure.
 */
export function VomoImageItem({ roomId, message }: ChatItemProps) {
  const { from, msg, status } = message
  const isMine = isMe(from?.uid)
  const isOnPhone = isMine && /^(blob|file):/.test(msg)
  const picture = isOnPhone ? msg : VomoImageUtils.ossImageProcess(VomoImageUtils.ofUser(msg), 160 * devicePixelRatio)
  return (
    from && (
      <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
        <div className="flex items-center gap-4">
          {isMine && status === PictureStatus.sending && (
            <i className="size-24 animate-spin rounded-full border-2 border-white/60 border-t-transparent" />
          )}
          {isMine && status === PictureStatus.failed && (
            <VomoIconButton
              icon="assets/images/btn_chat_resend.png"
              label={tr('Resend')}
              className="size-24"
              onClick={() => reSendImageMsg(roomId, message)}
            />
          )}
          {picture && (
            <CheckedImage
              src={picture}
              fallback="assets/images/ic_chat_defalut.webp"
              className="max-h-160 max-w-160 rounded-w-12"
            />
          )}
        </div>
      </VomoRoomChatUserInfoWidget>
    )
  )
}
