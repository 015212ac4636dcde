import { anyJson } from '#/model/record'
import { type RoomUserInfo, RoomUserTopInfo } from '#/model/room/room_info'
import { RoomUserIdentityUpdateModel } from '#/model/room/room_push'
import { RoomApi } from '#/services/api/room_api'
import { MissingDataError } from '#/state/state_object'
import { AsyncRoomState, RoomState } from './room_state'

type Users = readonly RoomUserInfo[]

/** All users in the room. This can be megabytes, so use it only in a view that shows them. */
export class RoomUserList extends AsyncRoomState<Users> {
  /** Loads the users. The list always includes the signed-in user, so an empty one is an error and is loaded again. */
  async build(): Promise<Users> {
    this.onPush('RoomAudienceUpdateEvent', anyJson, this.reloadSoon)
    const users = await RoomApi.getRoomAudienceList(this.roomId)
    if (!users.length) throw new MissingDataError()
    return users
  }
}
export const roomUserListProvider = RoomUserList.provider('roomUserListProvider')

/** The top three users of the audience, and the number of users in the room. */
export class RoomUserRankList extends AsyncRoomState<RoomUserTopInfo | null> {
  build(): Promise<RoomUserTopInfo | null> {
    this.onPush('RoomAudienceUpdateEvent', RoomUserTopInfo, (top) => this.editInfo(top))
    return RoomApi.roomAudienceTop3ListApi(this.roomId)
  }

  editInfo(top: RoomUserTopInfo): void {
    this.value = top
  }
}
export const roomUserRankListProvider = RoomUserRankList.provider('roomUserRankListProvider')

/** Number of users in the room. Null until it has been loaded. */
export class RoomOnlineUserCount extends RoomState<number | null> {
  build(): number | null {
    return this.watch(roomUserRankListProvider(this.roomId)).value?.audienceCount ?? null
  }
}
export const roomOnlineUserCountProvider = RoomOnlineUserCount.provider('roomOnlineUserCountProvider')

/** The managers of the room, whom its owner has chosen. */
export class RoomAdminList extends AsyncRoomState<Users> {
  build(): Promise<Users> {
    this.onPush('RoomIdentityUpdateEvent', RoomUserIdentityUpdateModel, this.reloadSoon)
    return this.whenSubscribed(() => RoomApi.getManagerList(this.roomId))
  }

  isAdmin(uid: number | null | undefined): boolean {
    return !!uid && (this.value?.some(({ userBase }) => userBase.uid === uid) ?? false)
  }
}
export const roomAdminListProvider = RoomAdminList.provider('roomAdminListProvider')
