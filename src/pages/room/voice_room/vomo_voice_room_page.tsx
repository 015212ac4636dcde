import { VomoRoomBackgroundLayer } from './vomo_room_background_layer'
import { VomoVoiceRoomUILayer } from './vomo_voice_room_ui_layer'

interface Props {
  roomID: string
  fromUid?: number
}

/** The room that the user is in, drawn in layers over its whole page. The room itself goes on without it. */
export const VomoVoiceRoomPage = ({ roomID, fromUid }: Props) => (
  <div className="relative size-full overflow-clip text-white">
    <VomoRoomBackgroundLayer roomId={roomID} />
    <VomoVoiceRoomUILayer roomId={roomID} fromUid={fromUid} />
  </div>
)
