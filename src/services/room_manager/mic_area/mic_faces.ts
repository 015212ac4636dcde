import { RoomScreenMsg } from '../../../model/room/room_chat'
import { faceListDataProProvider } from '../../../widgets/emoji_picker/emoji_provider'
import { RoomState } from '../room_state'
import { roomMicDataListProvider } from './room_mic_data_list'
import { roomMicSeatControllerProvider } from './room_mic_seat_controller'

/** Shows the faces of those who sit on their seats, too. Games need a player of their own. */
export class MicFaces extends RoomState<void> {
  build(): void {
    this.hear('RoomScreenExpressionEvent', RoomScreenMsg, ({ from, msg }, { msgId }) => {
      const seat = roomMicDataListProvider(this.roomId).findMicById(from?.uid)
      const face = faceListDataProProvider().find(msg)
      if (seat && msgId && face && !face.isGame)
        roomMicSeatControllerProvider.existing(this.roomId, seat.position)?.addFace(msgId, face)
    })
  }
}
export const micFacesProvider = MicFaces.provider('micFacesProvider')
