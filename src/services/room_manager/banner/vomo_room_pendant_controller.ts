import {
  BigWinStatus,
  gameAlertBigWinControllerProvider,
} from '#/services/room_manager/big_win/game_alert_big_win_controller'
import { luckyBagListProvider } from '#/services/room_manager/lucky_bag/lucky_bag_list'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
} from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { vomoRoomMusicStateControllerProvider } from '#/services/room_manager/music/vomo_room_music_state_controller'
import { roomRocketControllerProvider } from '#/services/room_manager/rocket/room_rocket_controller'
import { RoomState } from '#/services/room_manager/room_state'

export type Pendant = 'bigWin' | 'game' | 'rocket' | 'music' | 'luckyBags'

interface Pendants {
  readonly pendants: readonly Pendant[]
  /**
   * The button that must stay visible: `rocket` while the rocket is about to start. Otherwise, the buttons alternate.
   */
  readonly urgent?: Pendant | undefined
}

/**
 * The small buttons on the room page: for a big win, a rocket and waiting lucky bags, and for a game or music player
 * that the user has minimized.
 */
export class VomoRoomPendantController extends RoomState<Pendants> {
  build(): Pendants {
    const { roomId } = this
    const rocket = this.watch(roomRocketControllerProvider(roomId)).value?.rocketInfo
    const bigWin = this.watch(gameAlertBigWinControllerProvider())
    const { responseState: isOpen, currentSelectState: isShown } = this.watch(roomMicAreaStateControllerProvider())
    const isRunning: Record<Pendant, boolean> = {
      bigWin: bigWin !== null && bigWin.status !== BigWinStatus.closed,
      game: this.watch(roomMicAreaKeepControllerProvider()) === true && isOpen && !isShown,
      rocket: !!rocket,
      music: this.watch(vomoRoomMusicStateControllerProvider(roomId)) === 'minimised',
      luckyBags: !!this.watch(luckyBagListProvider(roomId)).value?.length,
    }
    const pendants = (Object.keys(isRunning) as Pendant[]).filter((pendant) => isRunning[pendant])
    return { pendants, urgent: rocket?.isAboutToStart ? 'rocket' : undefined }
  }
}
export const vomoRoomPendantControllerProvider = VomoRoomPendantController.provider('vomoRoomPendantControllerProvider')
