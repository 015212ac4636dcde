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

/** More than fit on a screen. */
const FIRST = 12

/** The user's conversations, over the height that the parent leaves. */
export function VomoConversationListWidget({ isInRoom }: { isInRoom: boolean }) {
  const hasTime = useAfterPaint(true, !isInRoom) // the sheet begins to rise without them
  return (
    <Loaded of={conversationListProvider()} loading={<Outlines />} empty={<VomoNothingWidget />}>
      {(conversations) => (
        <ul className={`min-h-0 grow overflow-y-auto overscroll-y-contain ${isInRoom ? '' : 'pb-90'}`}>
          {conversations.map(
            (conversation, i) =>
              hasTime &&
              Number(conversation.userID) > 0 && (
                <Place key={placeOf(conversation)} isMade={i < FIRST}>
                  {isSystem(conversation) ? (
                    <VomoSystemConversationWidget conversation={conversation} />
                  ) : (
                    <VomoConversationElement conversation={conversation} isInRoom={isInRoom} />
                  )}
                </Place>
              ),
          )}
        </ul>
      )}
    </Loaded>
  )
}

/** The list's order follows from these values, so a row that rises is made anew, and all others stay as they are. */
const placeOf = ({ conversationID, isPinned, lastMessage }: ImConversation) =>
  `${conversationID} ${isPinned} ${lastMessage?.timestamp}`

/** A row, made once it comes near the screen. */
function Place({ isMade: isFirst, children }: { isMade: boolean; children: ReactNode }) {
  const place = useRef<HTMLLIElement>(null)
  const [isMade, make] = useState(isFirst)
  useLayoutEffect(() => watchNearScreen(place.current!, (isNear) => isNear && startTransition(() => make(true))), [])
  return (
    <li ref={place} className="h-80 [content-visibility:auto]">
      {isMade && <Boundary>{children}</Boundary>}
    </li>
  )
}
