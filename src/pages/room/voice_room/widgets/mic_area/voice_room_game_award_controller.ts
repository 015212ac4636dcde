import { RoomGameAwardModel } from '#/model/room/room_push'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { RoomState } from '#/services/room_manager/room_state'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'

const { gameDefault, gameMining } = VomoGameMicAreaModelType
/** Position number of these announcements. `isContain` tells whether the server wants them for a game. */
const AWARDS = 1
/** Milliseconds for which a win is shown, unless a newer one replaces it. */
const DURATION = 6000

/** The latest win in a game of the room. Null before the first win, and when a win has been shown for 6 seconds. */
export class VoiceRoomGameAwardController extends RoomState<RoomGameAwardModel | null> {
  #end = () => {}

  build(): null {
    this.onPush('RoomGameAwardEvent', RoomGameAwardModel, (award) => this.receiveGameAward(award, gameDefault))
    this.onPush('RoomGameAwardEvent2', RoomGameAwardModel, (award) => this.receiveGameAward(award, gameMining))
    return null
  }

  receiveGameAward(award: RoomGameAwardModel, lobbyType: VomoGameMicAreaModelType): void {
    const isOffered = functionGameControllerProvider(this.roomId).isContain(lobbyType, AWARDS)
    if (!isOffered || !award.userBaseInfo?.uid || lifecycleStateProvider().isInBackground) return
    this.state = award.copyWith({ lobbyType })
    this.#end()
    this.#end = this.after(DURATION, () => {
      this.state = null
    })
  }
}
export const voiceRoomGameAwardControllerProvider = VoiceRoomGameAwardController.provider(
  'voiceRoomGameAwardControllerProvider',
)
