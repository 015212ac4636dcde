import { memo, useState } from 'react'
import { UserRoomIdentity } from '../../../../../model/room/room_info'
import { Boundary } from '../../../../../overlay/boundary'
import { roomIdentifyProvider } from '../../../../../services/room_manager/room_identify'
import { roomMsgProvider } from '../../../../../services/room_manager/room_msg'
import { useFrameWatch, useWatch } from '../../../../../state/use_state_object'
import { tr } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoMessagePopUp } from '../../../../../widgets/vomo_message_popup'
import { type ChatItemProps, chatItems } from './chat_items'
import { keepLines } from './keep_lines'

interface Props {
  roomId: string
  /** For the owner and the managers. */
  showClearButton: boolean
}

/** The public chat of the room, newest at the bottom. It fills its parent. */
export const VomoChatArea = ({ roomId, showClearButton }: Props) => (
  <div className="flex size-full">
    <Lines roomId={roomId} />
    {showClearButton && <ClearButton roomId={roomId} />}
  </div>
)

function Lines({ roomId }: { roomId: string }) {
  const messages = useFrameWatch(roomMsgProvider(roomId))
  const [isReading, setIsReading] = useState(false)
  const [{ lines, from }, setLines] = useState({ lines: messages, from: messages })
  if (messages !== (isReading ? from : lines))
    setLines({ lines: isReading ? keepLines(lines, from, messages) : messages, from: messages })
  return (
    // It scrolls from its bottom: there it stays, and where somebody reads further up, nothing moves.
    <div
      className="flex h-full max-w-[85cqw] grow flex-col-reverse overflow-y-auto overscroll-contain [mask-image:linear-gradient(transparent,black_calc(20*var(--w)))]"
      onScroll={({ currentTarget }) => setIsReading(currentTarget.scrollTop < -1)}
    >
      <div role="log" aria-label={tr('Chat')}>
        {lines.toReversed().map((message, i) => (
          <Line key={message.msgID || i} roomId={roomId} message={message} />
        ))}
      </div>
    </div>
  )
}

const Line = memo(function Line(props: ChatItemProps) {
  const Item = chatItems.get(props.message.event)
  return (
    Item && (
      <div className="[contain-intrinsic-height:auto_105px] [content-visibility:auto]">
        <Boundary>
          <Item {...props} />
        </Boundary>
      </div>
    )
  )
})

function ClearButton({ roomId }: { roomId: string }) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  const clear = async () => {
    const message = tr('Are you sure you want to clear room chat?')
    if (await VomoMessagePopUp.show('', 'row', { message, confirmTitle: tr('Confirm') }))
      await roomMsgProvider(roomId).clearMsg()
  }
  if (identity === UserRoomIdentity.audience) return null
  return (
    <button
      aria-label={tr('Clear chat')}
      className="me-16 flex size-32 shrink-0 items-center justify-center rounded-w-8 bg-white/10 active:bg-white/20"
      onClick={clear}
    >
      <AssetGenImage src="assets/images/ic_outline_room_message_clear.webp" className="size-20" />
    </button>
  )
}
