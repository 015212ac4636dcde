import { UserRoomIdentity } from '../../model/room/room_info'
import { RoomMicModel } from '../../model/room/room_mic'
import type { End } from '../notifier'
import { AsyncStateObject, StateObject } from '../state_object'
import {
  agoraChannelLifecycleControllerProvider,
  agoraRtcManagerProvider,
  authenticationUIDProvider,
  Logger,
  myUserInfoProvider,
  RoomApi,
  selfSettingRoomMicMuteStatusProvider,
  showCenterToast,
  tr,
  VomoPermissionManager,
} from './neighbours'

type Seats = readonly RoomMicModel[]

const uidOn = (seat: RoomMicModel) => seat.roomUserBaseDto?.userBase.uid
const taken = (seats: Seats | undefined): Seats => seats?.filter((seat) => seat.roomUserBaseDto) ?? []
const freeSeats = (): Seats =>
  [0, 1, 2, 3].map((position) => new RoomMicModel({ position, isLock: false, isMute: false }))
const delay = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** The seats that hold a user. The seat list writes it. */
export class VoiceRoomOnMicUserList extends StateObject<Seats> {
  constructor(readonly roomId: string) {
    super()
  }
  build(): Seats {
    return []
  }
}
export const voiceRoomOnMicUserListProvider = VoiceRoomOnMicUserList.provider('voiceRoomOnMicUserListProvider')

/** Whether the signed-in user holds a seat. */
export class SelfOnMicStatus extends AsyncStateObject<boolean> {
  constructor(readonly roomId: string) {
    super()
  }
  build(): boolean {
    const uid = authenticationUIDProvider().value
    return taken(this.watch(roomMicDataListProvider(this.roomId)).value).some((seat) => uidOn(seat) === uid)
  }
}
export const selfOnMicStatusProvider = SelfOnMicStatus.provider('selfOnMicStatusProvider')

/** The mic seats of a room. */
export class RoomMicDataList extends AsyncStateObject<Seats> {
  #statusCheck: End | undefined

  constructor(readonly roomId: string) {
    super()
  }

  async build(): Promise<Seats> {
    this.checkMicStatusTicker()
    try {
      const seats = await this.#load()
      if (seats.length) {
        this.#onMic.state = taken(seats)
        void this.#policy.onMicListChanged(seats, 'initial')
        return seats
      }
      if (this.value?.length) {
        void this.#policy.onMicListChanged(this.value, 'initial_previous')
        return this.value
      }
      void this.#policy.onInitialMicListLoadFailed()
      return freeSeats()
    } catch (error) {
      Logger.network('api_request_failed', `RoomMicDataList.build error: roomID=${this.roomId}`, error)
      void this.#policy.onInitialMicListLoadFailed()
      return this.value ?? []
    }
  }

  refresh(seats: Seats, reason: string): void {
    if (!seats.length) return
    this.#onMic.state = taken(seats)
    this.value = seats
    void this.#policy.onMicListChanged(seats, reason)
    const mine = this.#mySeat()
    if (mine && this.#mute.value !== mine.isMute) void this.#mute.mute(mine.isMute)
  }

  /** Reloads the seats and puts the own microphone right. */
  async refreshNow(): Promise<void> {
    const seats = await RoomApi.getRoomMicList(this.roomId)
    if (!seats.length) return
    this.refresh(seats, 'api_refresh')
    const mine = this.#mySeat()
    await this.#mute.mute(mine?.isMute ?? true, { force: true })
    if (!mine) await agoraRtcManagerProvider().stopPublish()
  }

  /** Reloads the seats 5 s after the last call. */
  checkMicStatusTicker(): void {
    this.#statusCheck?.()
    this.#statusCheck = this.after(5000, () => {
      this.refreshNow().catch(() => {})
    })
  }

  get onMicList(): Seats {
    return taken(this.value)
  }

  findMicById(uid: number | null | undefined): RoomMicModel | undefined {
    return this.onMicList.find((seat) => uidOn(seat) === uid)
  }

  findOwnerOrManagerOnMic(): RoomMicModel | undefined {
    const first = (identity: UserRoomIdentity) =>
      this.onMicList.find((seat) => seat.roomUserBaseDto?.roomIdentity === identity)
    return first(UserRoomIdentity.owner) ?? first(UserRoomIdentity.manager)
  }

  getLeisureMic(): RoomMicModel | undefined {
    return this.value?.find((seat) => !seat.isLock && !seat.roomUserBaseDto)
  }

  /** Takes the first free seat. */
  async upMicLeisureMic(): Promise<boolean> {
    const uid = authenticationUIDProvider().value
    if (uid == null) return false
    if (this.findMicById(uid)) return true
    const seat = this.getLeisureMic()
    if (!seat) return this.#failedToGoOnMic()
    if (!(await VomoPermissionManager.microphone())) return false
    try {
      const reply = await RoomApi.upMic(this.roomId, seat.position)
      if (!reply?.data) return this.#failedToGoOnMic()
      await this.#policy.ensureJoined('self_up_mic_leisure')
      void agoraRtcManagerProvider().publish(seat.position)
      if (this.#mute.value) void agoraRtcManagerProvider().muteMicrophone(true)
      this.invalidate()
      return true
    } catch {
      return this.#failedToGoOnMic()
    }
  }

  async micAdjust(micType: number): Promise<boolean> {
    const isDone = await RoomApi.roomMicAdjust(this.roomId, micType)
    if (isDone) this.invalidate()
    return isDone
  }

  async #load(): Promise<Seats> {
    const first = await RoomApi.getRoomMicList(this.roomId)
    for (const wait of first.length ? [] : [350, 800]) {
      await delay(wait)
      const seats = await RoomApi.getRoomMicList(this.roomId)
      if (seats.length) return seats
    }
    return first
  }

  get #onMic() {
    return voiceRoomOnMicUserListProvider(this.roomId)
  }
  get #policy() {
    return agoraChannelLifecycleControllerProvider(this.roomId)
  }
  get #mute() {
    return selfSettingRoomMicMuteStatusProvider(this.roomId)
  }

  #mySeat() {
    return this.findMicById(myUserInfoProvider().value?.userBaseInfo.uid)
  }

  #failedToGoOnMic() {
    showCenterToast(tr('Failed to go on the microphone'))
    return false
  }
}
export const roomMicDataListProvider = RoomMicDataList.provider('roomMicDataListProvider')
