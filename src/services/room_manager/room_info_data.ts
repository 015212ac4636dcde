import { RoomInfo, UserRoomIdentity } from '#/model/room/room_info'
import { RoomUpdateInfoMsg, RoomUserIdentityUpdateModel } from '#/model/room/room_push'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { ReplyCode } from '#/services/http/reply_code'
import { isMe } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { roomIdentifyProvider } from './room_identify'
import { AsyncRoomState } from './room_state'

interface Settings {
  title: string
  avatar: string
  roomDesc: string
  roomLock: boolean
  /** Encrypted by `CryptUtil`. Empty if the room has no password. */
  roomPasswd: string
}

/** Title, picture, description and other settings of a room. */
export class RoomInfoData extends AsyncRoomState<RoomInfo | null> {
  /** Loads the settings. If there are none after 5 seconds, the request is sent again. */
  build(): Promise<RoomInfo | null> {
    this.after(5000, () => {
      if (!this.value) this.refresh()
    })
    this.onPush('RoomConfigUpdateEvent', RoomUpdateInfoMsg, (message) => this.updateRoomInfo(message))
    this.onPush('RoomInfoUpdateEvent', RoomInfo, () => this.refresh())
    this.onPush('RoomIdentityUpdateEvent', RoomUserIdentityUpdateModel, ({ uid }) => {
      if (isMe(uid)) this.refresh() // only the owner and the managers get the password
    })
    return RoomApi.getRoomInfo(this.roomId)
  }

  refresh(): void {
    this.invalidate()
  }

  /** Makes the user a follower of the room. */
  async follow(): Promise<void> {
    await act('follow_room', [this.roomId], async (roomId) => {
      const reply = await RoomApi.followRoom(roomId)
      if (reply?.code !== ReplyCode.success) return false
      this.#change({ isFollow: true })
      showCenterToast(reply.message ?? '')
      this.refresh()
    })
  }

  /**
   * Saves new settings of the room and shows a loading view. Returns false if the server refuses them, or if the
   * current settings haven't been loaded yet.
   */
  async saveRoomInfoEdit(changes: Partial<Settings>): Promise<boolean> {
    if (!this.value) return false
    const save = (changes: Partial<Settings>) => this.#save(changes)
    return this.keepAliveDuring(act(`room_info ${this.roomId}`, [changes], save, { done: tr('Successful') }))
  }

  /**
   * Sends only what has changed, so that a request that arrives late doesn't bring back other old settings. But the
   * server expects the lock and the password in every request.
   */
  async #save(changes: Partial<Settings>): Promise<boolean> {
    const info = await this.future
    if (!info) return false
    const { roomLock, roomPasswd } = info.detailInfo
    const reply = await RoomApi.updateRoomInfo({ roomId: this.roomId, roomLock, roomPasswd, ...changes })
    const isDone = reply?.code === ReplyCode.success
    if (isDone) this.#change(changes)
    this.refresh() // also after a failure: the server may have saved them
    return isDone
  }

  updateRoomInfo({ room }: RoomUpdateInfoMsg): void {
    const { avatar, title, roomDesc, quickWelcomeStr, isLock: roomLock, lockPasswd } = room
    const background = room.backgroundUrl === null ? {} : { backgroundUrl: room.backgroundUrl }
    // Everybody in the room gets this push, so servers may leave the password out.
    const lacksPassword = roomLock && !lockPasswd
    const password = lacksPassword ? {} : { roomPasswd: lockPasswd }
    this.#change({ avatar, title, roomDesc, quickWelcomeStr, roomLock, ...password, ...background })
    if (lacksPassword && roomIdentifyProvider(this.roomId).value !== UserRoomIdentity.audience) this.refresh()
  }

  updateRoomGiftWeekVal(roomGiftWeekVal: number): void {
    this.#change({ roomGiftWeekVal })
  }

  #change(changes: Partial<RoomInfo['detailInfo']>) {
    this.patch((info) => info?.copyWith({ detailInfo: info.detailInfo.copyWith(changes) }) ?? null)
    if (!this.value) this.refresh()
  }
}
export const roomInfoDataProvider = RoomInfoData.provider('roomInfoDataProvider')
