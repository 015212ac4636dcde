import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { roomInfoDataProvider } from './room_info_data'
import { RoomState } from './room_state'

/** Whether the room is shown in gold: only if its owner has a noble title of level 6 or higher. */
export class GoldenRoom extends RoomState<boolean> {
  build(): boolean {
    const owner = this.watch(roomInfoDataProvider(this.roomId)).value?.detailInfo.roomUid
    const info = owner ? this.watch(userInfoProvider(owner)).value : null
    return (info?.userBaseInfo.userLevel?.aristocracyLevel ?? 0) >= 6
  }
}
export const goldenRoomProvider = GoldenRoom.provider('goldenRoomProvider')
