import type { FriendRoomModel } from '#/model/home/home_list_model'
import { homeLists } from '#/services/api/home/home_lists'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { FreshState } from '#/services/state_manager/fresh_state'

/** Rooms in which friends of the user are now. Reloaded when the user leaves a room or returns to the application. */
export class FriendRoomController extends FreshState<readonly FriendRoomModel[]> {
  override build() {
    // reload after the user has left a room
    this.onDispose(roomManagerProvider().listen((room) => room ?? this.invalidate()))
    return super.build()
  }

  protected async load(): Promise<readonly FriendRoomModel[]> {
    return (await homeLists.friendPlayingList()) ?? []
  }
}
export const friendRoomControllerProvider = FriendRoomController.provider('friendRoomControllerProvider')
