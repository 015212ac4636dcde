import type { VomoGameMicAreaModelType } from '../../../../../services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '../../../../../services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '../../../../../state/use_state_object'
import { VomoGameMicSeatWidget } from './vomo_game_mic_seat'

interface Props {
  roomId: string
  modelType: VomoGameMicAreaModelType
}

/** The seats of a room that plays a game. Around them is room for the faces and waves, which are larger. */
export function VomoGameMicAreaWidget({ roomId, modelType }: Props) {
  const count = useWatch(roomMicDataListProvider(roomId), ({ value }) => value?.length ?? 4)
  return (
    <div className="-my-12 flex overflow-x-auto px-10 py-12 [scrollbar-width:none]">
      <div className="mx-auto flex gap-5">
        {Array.from({ length: count }, (_, position) => (
          <VomoGameMicSeatWidget key={position} roomId={roomId} position={position} modelType={modelType} />
        ))}
      </div>
    </div>
  )
}
