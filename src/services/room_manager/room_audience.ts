import { type RoomUserInfo, RoomUserTopInfo } from '#/model/room/room_info'
import { RoomUserIdentityUpdateModel } from '#/model/room/room_push'
import { RoomApi } from '#/services/api/room_api'
import { NoAnswer } from '#/state/state_object'
import { AsyncRoomState, RoomState } from './room_state'

type Users = readonly RoomUserInfo[]

/** Everybody in the room. */
export class RoomUserList extends AsyncRoomState<Users> {
  /** Whoever asks is there too, so an empty list is a failure. */
  async build(): Promise<Users> {
    this.loadAfterBreaks()
    const users = await this.whenHeard(() => RoomApi.getRoomAudienceList(this.roomId))
    if (!users.length) throw new NoAnswer()
    return users
  }
}
export const roomUserListProvider = RoomUserList.provider('roomUserListProvider')

/** How many are in the room. */
export class RoomOnlineUserCount extends RoomState<number> {
  build(): number {
    this.hear('RoomAudienceUpdateEvent', RoomUserTopInfo, ({ audienceCount }) => {
      this.state = audienceCount
    })
    return 0
  }
}
export const roomOnlineUserCountProvider = RoomOnlineUserCount.provider('roomOnlineUserCountProvider')

/** The first of the audience. */
export class RoomUserRankList extends AsyncRoomState<RoomUserTopInfo | null> {
  async build(): Promise<RoomUserTopInfo | null> {
    this.hear('RoomAudienceUpdateEvent', RoomUserTopInfo, (top) => this.editInfo(top))
    const top = await RoomApi.roomAudienceTop3ListApi(this.roomId)
    if (top) roomOnlineUserCountProvider(this.roomId).state = top.audienceCount
    return top
  }

  editInfo(top: RoomUserTopInfo): void {
    this.value = top
  }
}
export const roomUserRankListProvider = RoomUserRankList.provider('roomUserRankListProvider')

/** The room's managers. */
export class RoomAdminList extends AsyncRoomState<Users> {
  build(): Promise<Users> {
    this.hear('RoomIdentityUpdateEvent', RoomUserIdentityUpdateModel, () => this.refresh())
    return this.whenHeard(() => RoomApi.getManagerList(this.roomId))
  }

  refresh(): void {
    this.invalidate()
  }

  isAdmin(uid: number | null | undefined): boolean {
    return !!uid && (this.value?.some(({ userBase }) => userBase.uid === uid) ?? false)
  }
}
export const roomAdminListProvider = RoomAdminList.provider('roomAdminListProvider')
