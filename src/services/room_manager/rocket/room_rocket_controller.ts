import { maybeJsonText, record } from '#/model/record'
import { RocketGameModel } from '#/model/room/rocket_game'
import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'

/** How a room hears of its rocket. */
export class RocketNews extends record('RocketNews', { msg: maybeJsonText(RocketGameModel) }) {}

interface RoomRocket {
  readonly rocketInfo: RocketGameModel | null
  /** Its web pages, which only the answer to a question names. */
  readonly rocketUrl?: string | null | undefined
  readonly prizeHisUrl?: string | null | undefined
}

/** The rocket of a room, which gifts fuel. */
export class RoomRocketController extends AsyncRoomState<RoomRocket> {
  async build(): Promise<RoomRocket> {
    this.onPush('RoomBigRocketStatusEvent', RocketNews, ({ msg: rocketInfo }) => {
      if (deviceDataProvider().state?.isVersionAuditing) return
      const isFirst = !this.value?.rocketInfo
      this.patch((rocket) => ({ ...rocket, rocketInfo }))
      if (isFirst) this.invalidate() // for its web pages
    })
    const rocketInfo = await this.whenSubscribed(() => RoomApi.hasActiveRocketByRoomId(this.roomId))
    return { rocketInfo, rocketUrl: rocketInfo?.rocketUrl, prizeHisUrl: rocketInfo?.prizeHisUrl }
  }
}
export const roomRocketControllerProvider = RoomRocketController.provider('roomRocketControllerProvider')
