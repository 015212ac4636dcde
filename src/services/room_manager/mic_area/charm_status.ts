import { bool } from '../../../model/record'
import { RoomApi } from '../../api/room_api'
import { AsyncRoomState } from '../room_state'

/** Whether the room counts what the users on its seats are given. */
export class CharmStatus extends AsyncRoomState<boolean> {
  build(): Promise<boolean> {
    this.hear('RoomMicCharmIsEnableEvent', bool, (isEnabled) => {
      this.value = isEnabled
    })
    return RoomApi.isCharmEnable(this.roomId)
  }
}
export const charmStatusProvider = CharmStatus.provider('charmStatusProvider')
