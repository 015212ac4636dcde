import { customMsgModel, VomoSystemMsgType } from '#/model/im/vomo_system_msg_model'
import { p2PChatHistoryMsgListProvider } from '#/pages/p2p_chat/p2p_chat_history_msg_list'
import type { ImMessage } from '#/services/im/im_sdk'
import { tr } from '#/utils/translate'
import { VomoImConnectWidget } from '#/widgets/chat/vomo_im_connect_widget'
import { ReversedItems } from '#/widgets/list_view/reversed_items'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { VomoAristocracyMsgStyle } from './vomo_aristocracy_msg_style'
import { VomoInteractionMsgWidget } from './vomo_interaction_msg_widget'
import { VomoPrivatePhotoMessageWidget } from './vomo_private_photo_message_widget'
import { VomoSystemBottomSheet } from './vomo_system_bottom_sheet'
import { VomoSystemMessageWidget } from './vomo_system_message_widget'

/** Chat with a system account. The user can't reply to it. */
export function VomoSystemChatPage({ targetUID, showName }: { targetUID: string; showName?: string | undefined }) {
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={showName ?? tr('System')} />
      <VomoImConnectWidget />
      <ReversedItems list={p2PChatHistoryMsgListProvider(targetUID)}>{viewOf}</ReversedItems>
      {targetUID === '10000' && <VomoSystemBottomSheet />}
    </VomoCommonBGView>
  )
}

function viewOf(sent: ImMessage) {
  const message = customMsgModel(sent)
  if (!message) return null
  const { type, timeText, aristocracy, privatePhoto, invitationNotice } = message
  switch (type) {
    case VomoSystemMsgType.none:
      return null
    case VomoSystemMsgType.aristocracyMsg:
      return aristocracy && <VomoAristocracyMsgStyle message={aristocracy} timeText={timeText} />
    case VomoSystemMsgType.privatePhoto:
      return privatePhoto && <VomoPrivatePhotoMessageWidget message={privatePhoto} timeText={timeText} />
    case VomoSystemMsgType.invitationNoticeMsg:
      return invitationNotice && <VomoInteractionMsgWidget message={invitationNotice} timeText={timeText} />
    default:
      return <VomoSystemMessageWidget message={message} />
  }
}
