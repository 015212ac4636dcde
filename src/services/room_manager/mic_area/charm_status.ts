import { bool } from '../../../model/record'
import { AsyncStateObject } from '../../../state/state_object'
import { RoomApi } from '../../api/room_api'
import { longLinkRoomIdHandlerProvider } from '../../long_link/long_link_room_id_handler'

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
