import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { RocketPush } from '#/services/room_manager/rocket/room_rocket_controller'
import { RoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'

/** Adds a film to the room's queue for each rocket that is launched there. */
export class RocketGameVapList extends RoomState<void> {
  build(): void {
    this.onPush('RoomBigRocketPrizeEvent', RocketPush, ({ msg: rocket }) => {
      if (lifecycleStateProvider().isInBackground || deviceDataProvider().isContainWithMyUID()) return
      if (canShowPrizeNotification(rocket)) void roomGiftControllerProvider(this.roomId).launch(rocket)
    })
  }
}
export const rocketGameVapListProvider = RocketGameVapList.provider('rocketGameVapListProvider')
