import { conversationListProvider, isSystem } from '#/services/im/conversation_list'
import type { ImConversation } from '#/services/im/im_sdk'
import { useAfterPaint } from '#/utils/after_paint'
import { LazyRow } from '#/widgets/list_view/lazy_row'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { VomoConversationElement } from './vomo_conversation_element'
import { VomoSystemConversationWidget } from './vomo_system_conversation_widget'

/** Chat list of the user. It takes the height that its parent leaves, and scrolls. */
export function VomoConversationListWidget({ isInRoom }: { isInRoom: boolean }) {
  const hasTime = useAfterPaint(true, !isInRoom) // in a room, the sheet starts to open before the rows render
  return (
    <Loaded of={conversationListProvider()} loading={<Outlines />} empty={<VomoNothingWidget />}>
      {(conversations) => (
        <ul className={`min-h-0 grow overflow-y-auto overscroll-y-contain ${isInRoom ? '' : 'pb-90'}`}>
          {conversations.map(
            (conversation, i) =>
              hasTime &&
              Number(conversation.userID) > 0 && (
                <LazyRow key={rowKey(conversation)} index={i} className="h-80">
                  {isSystem(conversation) ? (
                    <VomoSystemConversationWidget conversation={conversation} />
                  ) : (
                    <VomoConversationElement conversation={conversation} isInRoom={isInRoom} />
                  )}
                </LazyRow>
              ),
          )}
        </ul>
      )}
    </Loaded>
  )
}

/**
 * React key of a row. It changes when the row gets another place in the list, so only this row is mounted again. With a
 * fixed key, React would move all the rows that it passes.
 */
const rowKey = ({ conversationID, isPinned, lastMessage }: ImConversation) =>
  `${conversationID} ${isPinned} ${lastMessage?.timestamp}`
