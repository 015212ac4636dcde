import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { RocketPush } from '#/services/room_manager/rocket/room_rocket_controller'
import { RoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'

/**
 * Queues the full-screen animation of each rocket that is launched in the room. Skips rockets that are announced only
 * in other countries, and those launched while the application is in the background.
 */
export class RocketGameVapList extends RoomState<void> {
  build(): void {
    this.onPush('RoomBigRocketPrizeEvent', RocketPush, ({ msg: rocket }) => {
      if (lifecycleStateProvider().isInBackground || deviceDataProvider().isContainWithMyUID()) return
      if (canShowPrizeNotification(rocket)) void roomGiftControllerProvider(this.roomId).launch(rocket)
    })
  }
}
export const rocketGameVapListProvider = RocketGameVapList.provider('rocketGameVapListProvider')
