import { memo, type UIEvent, useEffect, useMemo } from 'react'
import { UserRoomIdentity } from '#/model/room/room_info'
import { Boundary } from '#/overlay/boundary'
import { act } from '#/services/actions'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useThrottledWatch, useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { type ChatItemProps, chatItems } from './chat_items'
import { useShownLines } from './shown_lines'

interface Props {
  roomId: string
  /** Shows a button that clears the chat, if the user is the owner or an admin. */
  showClearButton: boolean
  /**
   * Whether screen readers announce new messages. Off by default, since they would talk over the voices in the room.
   */
  isReadOut?: boolean
}

/** The room's public chat, with the newest message at the bottom. Fills its parent. */
export const VomoChatArea = ({ roomId, showClearButton, isReadOut = false }: Props) => (
  <div className="flex size-full">
    <Lines roomId={roomId} isReadOut={isReadOut} />
    {showClearButton && <ClearButton roomId={roomId} />}
  </div>
)

function Lines({ roomId, isReadOut }: { roomId: string; isReadOut: boolean }) {
  const chat = roomMsgProvider(roomId)
  const messages = useThrottledWatch(chat)
  const lines = useMemo(() => messages.filter(({ event }) => chatItems.has(event)), [messages])
  const { shown, log, setReading } = useShownLines(lines)
  useEffect(() => () => void (chat.isBeingRead = false), [chat])
  const follow = ({ currentTarget }: UIEvent<HTMLElement>) => {
    chat.isBeingRead = currentTarget.scrollTop < -1
    setReading(chat.isBeingRead)
  }
  return (
    // With `flex-col-reverse`, the chat stays at the bottom. If the user has scrolled up, new messages don't move the
    // text.
    <div
      className="flex h-full max-w-[85cqw] grow flex-col-reverse overflow-y-auto overscroll-contain [mask-image:linear-gradient(transparent,black_calc(20*var(--w)))]"
      onScroll={follow}
    >
      <div ref={log} role="log" aria-live={isReadOut ? 'polite' : 'off'} aria-label={tr('Chat')}>
        {shown.toReversed().map((message, i) => (
          <Line key={message.msgID || i} roomId={roomId} message={message} />
        ))}
      </div>
    </div>
  )
}

const Line = memo(function Line(props: ChatItemProps) {
  const Item = chatItems.get(props.message.event)!
  return (
    <div>
      <Boundary>
        <Item {...props} />
      </Boundary>
    </div>
  )
})

function ClearButton({ roomId }: { roomId: string }) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  const clear = async () => {
    const message = tr('Are you sure you want to clear room chat?')
    if (!(await VomoMessagePopUp.show('', 'row', { message, confirmTitle: tr('Confirm') }))) return
    await act(`clear_chat ${roomId}`, [], () => roomMsgProvider(roomId).clearMsg())
  }
  if (identity === UserRoomIdentity.audience) return null
  return (
    <button
      aria-label={tr('Clear chat')}
      className="reach me-16 flex size-32 shrink-0 items-center justify-center rounded-w-8 bg-white/10 active:bg-white/20"
      onClick={clear}
    >
      <AssetGenImage src="assets/images/ic_outline_room_message_clear.webp" className="size-20" />
    </button>
  )
}
