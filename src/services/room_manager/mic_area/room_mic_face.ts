import { RoomScreenMsg } from '../../../model/room/room_chat'
import { faceListDataProProvider } from '../../../widgets/emoji_picker/emoji_provider'
import { RoomState } from '../room_state'
import { stagesOf } from './room_game_face_state'
import { roomMicDataListProvider } from './room_mic_data_list'
import { roomMicSeatControllerProvider } from './room_mic_seat_controller'

/** Shows the faces of those who sit on their seats, too. */
export class RoomMicFace extends RoomState<void> {
  build(): void {
    const faces = faceListDataProProvider()
    this.onDispose(faces.listen())
    this.hear('RoomScreenExpressionEvent', RoomScreenMsg, async ({ from, msg }, { msgId }) => {
      if ('error' in faces.state) faces.invalidate()
      await faces.future.catch(() => {})
      const face = faces.find(msg)
      if (!face || !msgId || this.isDisposed) return
      // How far a game is outlives the views that show it.
      if (face.isGame) for (const stage of stagesOf(face, msgId)) this.onDispose(stage.listen())
      const seat = roomMicDataListProvider(this.roomId).findMicById(from?.uid)
      if (seat) roomMicSeatControllerProvider.existing(this.roomId, seat.position)?.addFace(msgId, face)
    })
  }
}
export const roomMicFaceProvider = RoomMicFace.provider('roomMicFaceProvider')
