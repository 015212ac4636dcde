import type { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicSeatControllerProvider } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { useSeat } from './use_seat'
import { picturesOf } from './vomo_game_mic_area_utils'
import { VomoSeatFigure } from './vomo_seat_figure'

interface Props {
  roomId: string
  position: number
  modelType: VomoGameMicAreaModelType
}

/** A small seat, as shown above a game. */
export function VomoGameMicSeatWidget({ roomId, position, modelType }: Props) {
  const controller = roomMicSeatControllerProvider(roomId, position)
  return (
    <VomoSeatFigure
      controller={controller}
      seat={useSeat(controller)}
      free={picturesOf(modelType).seat}
      size={27}
      className="h-38 w-36"
      muteMark="end-0 bottom-0 size-10"
    />
  )
}
