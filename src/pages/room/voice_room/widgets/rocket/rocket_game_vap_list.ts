import type { RocketGameModel } from '#/model/room/rocket_game'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { RocketNews } from '#/services/room_manager/rocket/room_rocket_controller'
import { RoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'

/** The rockets of a room that have started. The first is flying, and the others wait for it. */
export class RocketGameVapList extends RoomState<readonly RocketGameModel[]> {
  build(): readonly RocketGameModel[] {
    this.hear('RoomBigRocketPrizeEvent', RocketNews, ({ msg: rocket }) => {
      if (lifecycleStateProvider().isInBackground || deviceDataProvider().isContainWithMyUID()) return
      if (canShowPrizeNotification(rocket)) this.state = [...this.state, rocket]
    })
    return []
  }

  whenBarrageAnimationDone(): void {
    this.state = this.state.slice(1)
  }
}
export const rocketGameVapListProvider = RocketGameVapList.provider('rocketGameVapListProvider')
