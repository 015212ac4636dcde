import { RoomScreenMsg } from '#/model/room/room_chat'
import { RoomState } from '#/services/room_manager/room_state'
import type { Unsubscribe } from '#/state/notifier'
import { faceListDataProProvider } from './emoji_provider'
import { stagesOf } from './room_game_face_state'
import { roomMicDataListProvider } from './room_mic_data_list'
import { roomMicSeatControllerProvider } from './room_mic_seat_controller'

/**
 * Maximum number of game animations in the chat that are remembered as ended. Older ones may play again, but nobody
 * scrolls back that far.
 */
const MOST_STAGES = 1000

/** When a user sends a face (an animated emoji) to the chat, shows it on their seat, too. */
export class RoomMicFace extends RoomState<void> {
  /** Subscriptions that keep the states of game animations, even while no view shows them. */
  readonly #stages: Unsubscribe[] = []

  build(): void {
    const faces = faceListDataProProvider()
    this.onDispose(faces.listen())
    this.onPush('RoomScreenExpressionEvent', RoomScreenMsg, async ({ from, msg }, { msgId }) => {
      if ('error' in faces.state) faces.invalidate()
      await faces.future.catch(() => {})
      const face = faces.find(msg) ?? (await faces.findNew(msg))
      if (!face || !msgId || this.isDisposed) return
      if (face.isGame) this.#stages.push(...stagesOf(face, msgId).map((stage) => this.onDispose(stage.listen())))
      for (const end of this.#stages.splice(0, this.#stages.length - MOST_STAGES)) end()
      const seat = roomMicDataListProvider(this.roomId).findMicById(from?.uid)
      if (seat) roomMicSeatControllerProvider.existing(this.roomId, seat.position)?.addFace(msgId, face)
    })
  }
}
export const roomMicFaceProvider = RoomMicFace.provider('roomMicFaceProvider')
