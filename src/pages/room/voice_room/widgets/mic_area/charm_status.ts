import { bool } from '../../../../../model/record'
import { RoomApi } from '../../../../../services/api/room_api'
import { longLinkRoomIdHandlerProvider } from '../../../../../services/long_link/long_link_room_id_handler'
import { AsyncStateObject } from '../../../../../state/state_object'

/** Whether the room counts what the users on its seats are given. */
export class CharmStatus extends AsyncStateObject<boolean> {
  constructor(readonly roomId: string) {
    super()
  }

  build(): Promise<boolean> {
    const handler = longLinkRoomIdHandlerProvider(this.roomId)
    this.onDispose(
      handler.addSubscriber('RoomMicCharmIsEnableEvent', bool, (isEnabled) => {
        this.value = isEnabled
      }),
    )
    return RoomApi.isCharmEnable(this.roomId)
  }
}
export const charmStatusProvider = CharmStatus.provider('charmStatusProvider')
