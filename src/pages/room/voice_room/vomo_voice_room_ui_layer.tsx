import { VomoBottomBar } from './widgets/bottom_bar/vomo_bottom_bar'
import { VomoChatArea } from './widgets/chat_area/vomo_chat_area'
import { VomoMicAreaWidget } from './widgets/mic_area/vomo_mic_area'
import { VomoTitleArea } from './widgets/title_area/vomo_title_area'

interface Props {
  roomId: string
  /** Through whom the user came. */
  fromUid: number | undefined
}

/** What people look at and touch. The chat takes the height that the others leave. */
export const VomoVoiceRoomUILayer = ({ roomId, fromUid }: Props) => (
  <div className="absolute inset-0 flex flex-col pt-safe pb-safe">
    <VomoTitleArea roomId={roomId} />
    <div className="mt-28 mb-8 shrink-0">
      <VomoMicAreaWidget roomId={roomId} fromUid={fromUid} />
    </div>
    <div className="min-h-0 grow">
      <VomoChatArea roomId={roomId} showClearButton />
    </div>
    <VomoBottomBar roomId={roomId} />
  </div>
)
