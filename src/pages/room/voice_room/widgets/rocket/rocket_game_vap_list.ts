import type { RocketGameModel } from '#/model/room/rocket_game'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { RoomQueue } from '#/services/room_manager/gift/base_queue'
import { RocketNews } from '#/services/room_manager/rocket/room_rocket_controller'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'

/** The rockets of a room that have started, one after the other. */
export class RocketGameVapList extends RoomQueue<RocketGameModel> {
  override build() {
    const room = longLinkRoomIdHandlerProvider(this.roomId)
    const hear = ({ msg: rocket }: RocketNews) => {
      if (lifecycleStateProvider().isInBackground || deviceDataProvider().isContainWithMyUID()) return
      if (canShowPrizeNotification(rocket)) this.addTask(rocket)
    }
    this.onDispose(room.addSubscriber('RoomBigRocketPrizeEvent', RocketNews, hear))
    return super.build()
  }
}
export const rocketGameVapListProvider = RocketGameVapList.provider('rocketGameVapListProvider')
