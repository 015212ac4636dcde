import type { RoomUserInfo, RoomUserTopInfo } from '../../model/room/room_info'
import { AsyncStateObject, StateObject } from '../../state/state_object'
import { RoomApi } from '../api/room_api'

type Users = readonly RoomUserInfo[]

/** Everybody in the room. */
export class RoomUserList extends AsyncStateObject<Users> {
  constructor(readonly roomId: string) {
    super()
  }
  /** Whoever asks is there too, so an empty list is a failure, which changes nothing. */
  async build(): Promise<Users> {
    const users = await RoomApi.getRoomAudienceList(this.roomId)
    return users.length ? users : (this.value ?? users)
  }
}
export const roomUserListProvider = RoomUserList.provider('roomUserListProvider')

/** How many are in the room. */
export class RoomOnlineUserCount extends StateObject<number> {
  constructor(readonly roomId: string) {
    super()
  }
  build(): number {
    return 0
  }
}
export const roomOnlineUserCountProvider = RoomOnlineUserCount.provider('roomOnlineUserCountProvider')

/** The first of the audience. */
export class RoomUserRankList extends AsyncStateObject<RoomUserTopInfo | null> {
  constructor(readonly roomId: string) {
    super()
  }

  async build(): Promise<RoomUserTopInfo | null> {
    const top = (await RoomApi.roomAudienceTop3ListApi(this.roomId)) ?? this.value ?? null
    if (top) roomOnlineUserCountProvider(this.roomId).state = top.audienceCount
    return top
  }

  editInfo(top: RoomUserTopInfo): void {
    this.value = top
  }
}
export const roomUserRankListProvider = RoomUserRankList.provider('roomUserRankListProvider')

/** The room's managers. */
export class RoomAdminList extends AsyncStateObject<Users> {
  constructor(readonly roomId: string) {
    super()
  }

  async build(): Promise<Users> {
    return (await RoomApi.getManagerList(this.roomId)) ?? this.value ?? []
  }

  refresh(): void {
    this.invalidate()
  }

  isAdmin(uid: number | null | undefined): boolean {
    return !!uid && (this.value?.some(({ userBase }) => userBase.uid === uid) ?? false)
  }
}
export const roomAdminListProvider = RoomAdminList.provider('roomAdminListProvider')
