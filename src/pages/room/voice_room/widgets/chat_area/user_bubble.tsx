import type { ReactNode } from 'react'
import { VomoChatBubble } from '#/widgets/vomo_chat_bubble'
import type { ChatItemProps } from './chat_items'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

interface Props extends ChatItemProps {
  /**
   * True if the message reports an action, such as starting a lucky wheel. Text that a VIP has written is coloured, but
   * an action isn't.
   */
  isAction?: boolean
  children: ReactNode
}

/** A chat message in the style of speech bubble that its sender uses. */
export function UserBubble({ roomId, message: { from }, isAction = false, children }: Props) {
  if (!from) return null
  const { bubble, userLevel } = from
  const look = isAction ? 'w-185! text-white/90' : userLevel?.vipLevel ? 'text-[#ffea82]' : 'text-white/90'
  return (
    <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
      <VomoChatBubble picture={bubble?.icon || bubble?.animationUrl} className={`sp-12 ${look}`}>
        {children}
      </VomoChatBubble>
    </VomoRoomChatUserInfoWidget>
  )
}
