import { BaseUserInfo } from '#/model/me/base_user_info'
import { RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import { RoomApi } from '#/services/api/room_api'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { UserPush } from '#/services/room_manager/own_room_status'
import { roomUserListProvider } from '#/services/room_manager/room_audience'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import { lastFollowChange } from '#/services/state_manager/people/follow'
import { MissingDataError } from '#/state/state_object'

/**
 * A user's data in a room, such as their role. Until the server has responded, it contains what the phone already
 * knows, which may be outdated or incomplete.
 */
export class VoiceRoomUserInfoDialogVM extends AsyncRoomState<RoomUserInfo> {
  constructor(
    roomId: string,
    readonly targetUid: number,
  ) {
    super(roomId)
  }

  async build(): Promise<RoomUserInfo> {
    const reload = ({ uid }: UserPush) => {
      if (uid === this.targetUid) this.invalidate()
    }
    this.onPush('RoomIdentityUpdateEvent', UserPush, reload)
    this.onPush('RoomUserPublicScreenSilenceUpdate', UserPush, reload)
    this.onDispose(
      lastFollowChange.listen((news) => {
        if (news?.uid !== this.targetUid) return
        const { relation: followRelation } = news
        this.patch((user) => user.copyWith({ userBase: user.userBase.copyWith({ followRelation }) }))
      }),
    )
    const seen = this.value ?? this.#seen()
    if (seen) this.setTemporarily(seen)
    const user = (await RoomApi.getRoomUserInfo(this.roomId, this.targetUid)) ?? seen
    if (!user) throw new MissingDataError()
    return user
  }

  #seen(): RoomUserInfo | undefined {
    const { roomId, targetUid: uid } = this
    const seat = roomMicDataListProvider(roomId).findMicById(uid)
    const listener = roomUserListProvider.existing(roomId)?.value?.find(({ userBase }) => userBase.uid === uid)
    const userBase = BaseUserInfo.cached(uid)
    const stranger = userBase && new RoomUserInfo({ userBase, roomIdentity: UserRoomIdentity.audience })
    return seat?.roomUserBaseDto ?? listener ?? stranger
  }
}
export const voiceRoomUserInfoDialogVMProvider = VoiceRoomUserInfoDialogVM.provider('voiceRoomUserInfoDialogVMProvider')
