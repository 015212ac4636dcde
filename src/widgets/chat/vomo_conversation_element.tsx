import { memo } from 'react'
import { router } from '#/router/app_router'
import { P2PChatPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { conversationListProvider } from '#/services/im/conversation_list'
import type { ImConversation } from '#/services/im/im_sdk'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoMarqueeTagWidget } from '#/widgets/user/vomo_marquee_tag_widget'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoUnreadCountWidget } from '#/widgets/vomo_unread_count_widget'
import { VomoConversationRow } from './vomo_conversation_row'

interface Props {
  conversation: ImConversation
  isInRoom: boolean
}

/** Row in the chat list for a conversation with another user. A long press offers to delete it. */
export const VomoConversationElement = memo(({ conversation, isInRoom }: Props) => {
  const { userID, showName, faceUrl, isPinned, unreadCount, lastMessage } = conversation
  const user = useWatch(userInfoProvider(Number(userID))).value?.userBaseInfo
  const name = (
    <VomoNikeTextWidget colors={user?.userLevel?.vipColor} className="truncate">
      {user?.nick || showName}
    </VomoNikeTextWidget>
  )
  return (
    <VomoConversationRow
      avatar={
        <span className="relative">
          <VomoAvatarWidget avatar={user ? user.avatar : faceUrl} gender={user?.gender} size={56} />
          <VomoUnreadCountWidget count={unreadCount} className="absolute end-0 top-0" />
        </span>
      }
      name={
        user?.tagPicInfos?.length ? (
          <VomoMarqueeTagWidget tags={user.tagPicInfos} className="min-w-0">
            {name}
          </VomoMarqueeTagWidget>
        ) : (
          name
        )
      }
      time={lastMessage?.timestamp}
      preview={
        <>
          <span dir="auto" className="max-w-180 truncate">
            {conversationListProvider().getLastMessageShowText(conversation)}
          </span>
          {lastMessage?.status === 'failed' && (
            <AssetGenImage src="assets/images/ic_chat_failure.webp" alt={tr('Operation failed')} className="size-20" />
          )}
        </>
      }
      isPinned={isPinned}
      onTap={async () => {
        if (isInRoom) (await import('#/pages/p2p_chat/p2p_chat_page')).P2PChatPage.show(userID)
        else void router.push(P2PChatPageRoute({ targetUID: userID, isOnRoom: false }))
      }}
      onHold={() => remove(conversation)}
    />
  )
})

async function remove({ userID }: ImConversation) {
  if (await VomoMessagePopUp.show('', 'row', { message: tr('delete conversation') }))
    await act(`delete_chat ${userID}`, [], () => conversationListProvider().removeConversation(userID))
}
