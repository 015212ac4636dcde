import { maybeJsonText, record } from '#/model/record'
import { RocketGameModel } from '#/model/room/rocket_game'
import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'

/** A push about the rocket of a room. */
export class RocketPush extends record('RocketPush', { msg: maybeJsonText(RocketGameModel) }) {}

interface RoomRocket {
  readonly rocketInfo: RocketGameModel | null
  /** Address of the web page about the rocket. Loaded from the server, since pushes don't contain it. */
  readonly rocketUrl?: string | null | undefined
  /** Address of the web page with the prizes of former rockets. Loaded like `rocketUrl`. */
  readonly prizeHisUrl?: string | null | undefined
}

/** The rocket of a room, if there is one. It takes off when enough gifts have been given in the room. */
export class RoomRocketController extends AsyncRoomState<RoomRocket> {
  async build(): Promise<RoomRocket> {
    this.onPush('RoomBigRocketStatusEvent', RocketPush, ({ msg: rocketInfo }) => {
      if (deviceDataProvider().state?.isVersionAuditing) return
      const isFirst = !this.value?.rocketInfo
      this.patch((rocket) => ({ ...rocket, rocketInfo }))
      if (isFirst) this.invalidate() // loads the addresses of its web pages
    })
    const rocketInfo = await this.whenSubscribed(() => RoomApi.hasActiveRocketByRoomId(this.roomId))
    return { rocketInfo, rocketUrl: rocketInfo?.rocketUrl, prizeHisUrl: rocketInfo?.prizeHisUrl }
  }
}
export const roomRocketControllerProvider = RoomRocketController.provider('roomRocketControllerProvider')
