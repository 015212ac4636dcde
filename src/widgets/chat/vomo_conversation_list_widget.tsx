import { type ReactNode, startTransition, useLayoutEffect, useRef, useState } from 'react'
import { Boundary } from '#/overlay/boundary'
import { conversationListProvider, isSystem } from '#/services/im/conversation_list'
import type { ImConversation } from '#/services/im/im_sdk'
import { useAfterPaint } from '#/utils/after_paint'
import { watchNearScreen } from '#/utils/watch_visibility'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { VomoConversationElement } from './vomo_conversation_element'
import { VomoSystemConversationWidget } from './vomo_system_conversation_widget'

/**
 * Number of rows that render immediately: more than fit on a screen. The others render when they come near the screen.
 */
const FIRST = 12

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
                <LazyRow key={rowKey(conversation)} isMade={i < FIRST}>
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

/** List item that renders its content when it first comes near the screen, or at once if `isMade` is true. */
function LazyRow({ isMade: isFirst, children }: { isMade: boolean; children: ReactNode }) {
  const place = useRef<HTMLLIElement>(null)
  const [isMade, make] = useState(isFirst)
  useLayoutEffect(() => watchNearScreen(place.current!, (isNear) => isNear && startTransition(() => make(true))), [])
  return (
    <li ref={place} className="h-80 [content-visibility:auto]">
      {isMade && <Boundary>{children}</Boundary>}
    </li>
  )
}
