import type { FriendRoomModel } from '#/model/home/home_list_model'
import { homeLists } from '#/services/api/home/home_lists'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { afterAbsence } from '#/services/state_manager/phone/lifecycle_state'
import { AsyncStateObject } from '#/state/state_object'

/** The rooms in which the user's friends are. */
export class FriendRoomController extends AsyncStateObject<readonly FriendRoomModel[]> {
  async build(): Promise<readonly FriendRoomModel[]> {
    this.onDispose(roomManagerProvider().listen((room) => room ?? this.invalidate())) // whoever comes back wants news
    this.onDispose(afterAbsence(() => this.invalidate()))
    return (await homeLists.friendPlayingList()) ?? []
  }
}
export const friendRoomControllerProvider = FriendRoomController.provider('friendRoomControllerProvider')
