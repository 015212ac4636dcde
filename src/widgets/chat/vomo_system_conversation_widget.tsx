import { memo } from 'react'
import { customMsgModel } from '#/model/im/vomo_system_msg_model'
import { router } from '#/router/app_router'
import { SystemMsgPageRoute } from '#/router/routes'
import type { ImConversation } from '#/services/im/im_sdk'
import { directionOf, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoUnreadCountWidget } from '#/widgets/vomo_unread_count_widget'
import { VomoConversationRow } from './vomo_conversation_row'

/** Names of the system accounts by the ids of their conversations. Any other system account is called "System". */
const VomoSystemConversationID = {
  getNames: (): Readonly<Record<string, string>> => ({
    c2c_10000: tr('System'),
    c2c_10001: tr('Wallet Assistant'),
    c2c_10002: tr('Friend Assistant'),
    c2c_10003: tr('Interaction Notification'),
  }),
}

/** Row in the chat list for a system account, with its latest message. */
export const VomoSystemConversationWidget = memo(({ conversation }: { conversation: ImConversation }) => {
  const { conversationID, userID, unreadCount, lastMessage, isPinned } = conversation
  const showName = VomoSystemConversationID.getNames()[conversationID] ?? tr('System')
  const message = lastMessage && customMsgModel(lastMessage)
  const text = message?.getLatestSystemMessage() ?? ''
  return (
    <VomoConversationRow
      avatar={
        <VomoNetworkImage
          src={lastMessage?.faceUrl}
          size={56}
          error="assets/images/system_avatar.webp"
          className="rounded-full"
        />
      }
      name={
        <>
          <span className="max-w-140 truncate">{showName}</span>
          <AssetGenImage src="assets/images/system_conversation_icon.webp" className="h-16" />
        </>
      }
      time={message?.timestamp}
      preview={
        <>
          <span dir={directionOf(text)} className="min-w-0 grow truncate">
            {text}
          </span>
          <VomoUnreadCountWidget count={unreadCount} />
        </>
      }
      isPinned={isPinned}
      onTap={() => router.push(SystemMsgPageRoute({ targetUID: userID, showName }))}
    />
  )
})
