import { conversationUnreadCountProvider } from '#/services/im/conversation_list'
import { useWatch } from '#/state/use_state_object'
import { VomoUnreadCountWidget } from '#/widgets/vomo_unread_count_widget'

/** Badge with the number of unread messages, at the corner of the tab's icon. */
export const UnreadMessages = () => (
  <span className="absolute start-1/2 top-3 ms-4 group-aria-[current=page]:-top-2">
    <VomoUnreadCountWidget count={useWatch(conversationUnreadCountProvider()).value} />
  </span>
)
