import type { ReactNode } from 'react'
import { VomoChatBubble } from '#/widgets/vomo_chat_bubble'
import type { ChatItemProps } from './chat_items'
import { VomoRoomChatUserInfoWidget } from './vomo_room_chat_user_info_widget'

interface Props extends ChatItemProps {
  /** The look of the text, in place of the user's own colour. */
  className?: string
  children: ReactNode
}

/** Something from a user, in the bubble that he wears. */
export function UserBubble({ roomId, message: { from }, className, children }: Props) {
  if (!from) return null
  const { bubble, userLevel } = from
  return (
    <VomoRoomChatUserInfoWidget roomId={roomId} user={from}>
      <VomoChatBubble
        picture={bubble?.icon || bubble?.animationUrl}
        className={`sp-12 ${className ?? (userLevel?.vipLevel ? 'text-[#ffea82]' : 'text-white/90')}`}
      >
        {children}
      </VomoChatBubble>
    </VomoRoomChatUserInfoWidget>
  )
}
