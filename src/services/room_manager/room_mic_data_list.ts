import { UserRoomIdentity } from '../../model/room/room_info'
import { RoomMicModel } from '../../model/room/room_mic'
import type { End } from '../../state/notifier'
import { AsyncStateObject, StateObject } from '../../state/state_object'
import { Logger } from '../../utils/logger/logger'
import { tr } from '../../utils/translate'
import { VomoPermissionManager } from '../../utils/vomo_permission_manager'
import { wait } from '../../utils/wait'
import { showCenterToast } from '../../widgets/vomo_toast'
import { RoomApi } from '../api/room_api'
import { authenticationUIDProvider } from '../state_manager/authentication_state'
import { agoraChannelLifecycleControllerProvider } from './rtc/agora_channel_lifecycle_controller'
import { selfSettingRoomMicMuteStatusProvider } from './rtc/self_setting_room_mute_status'

type Seats = readonly RoomMicModel[]

export const uidOn = (seat: RoomMicModel) => seat.roomUserBaseDto?.userBase.uid
const taken = (seats: Seats | undefined): Seats => seats?.filter((seat) => seat.roomUserBaseDto) ?? []
const freeSeats = (): Seats =>
  [0, 1, 2, 3].map((position) => new RoomMicModel({ position, isLock: false, isMute: false }))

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

/** The mic seats of a room. The voice follows them. */
export class RoomMicDataList extends AsyncStateObject<Seats> {
  #statusCheck: End | undefined
  /** Grows with everything that an answer still under way may not know of. */
  #news = 0

  constructor(readonly roomId: string) {
    super()
  }

  async build(): Promise<Seats> {
    this.onDispose(this.#policy.listen())
    this.checkMicStatusTicker()
    try {
      const seats = await this.#load()
      if (seats.length) return this.#accept(seats, 'initial')
      if (this.value?.length) return this.#accept(this.value, 'initial_previous')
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
    this.#news++
    this.value = this.#accept(seats, reason)
  }

  async refreshNow(): Promise<void> {
    this.refresh(await this.#ask(), 'api_refresh')
  }

  /** After something that the user did: reloads the seats 5 s after the last call. */
  checkMicStatusTicker(): void {
    this.#news++
    this.#statusCheck?.()
    this.#statusCheck = this.after(5000, () => void this.refreshNow())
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
    if (!uid) return false
    if (this.findMicById(uid)) return true
    const seat = this.getLeisureMic()
    return seat ? this.upMic(seat.position) : this.#failedToGoOnMic()
  }

  /** Takes a seat, after the user has allowed the microphone. */
  async upMic(position: number): Promise<boolean> {
    if (!(await VomoPermissionManager.microphone())) return false
    const reply = await RoomApi.upMic(this.roomId, position)
    if (!reply?.data?.uid) return this.#failedToGoOnMic()
    this.invalidate()
    return true
  }

  async micAdjust(micType: number): Promise<boolean> {
    const isDone = await RoomApi.roomMicAdjust(this.roomId, micType)
    if (isDone) this.invalidate()
    return isDone
  }

  async #load(): Promise<Seats> {
    let seats = await this.#ask()
    for (const delay of [350, 800]) {
      if (seats.length) break
      await wait(delay)
      seats = await this.#ask()
    }
    return seats
  }

  /** No seats when there is newer knowledge than the answer. */
  async #ask(): Promise<Seats> {
    const news = this.#news
    const seats = await RoomApi.getRoomMicList(this.roomId)
    return news === this.#news || !this.value ? seats : []
  }

  /** Tells all who follow the seats. The server decides on the own microphone. */
  #accept(seats: Seats, reason: string): Seats {
    voiceRoomOnMicUserListProvider(this.roomId).state = taken(seats)
    void this.#policy.onMicListChanged(seats, reason)
    const uid = authenticationUIDProvider().value
    const mine = taken(seats).find((seat) => uidOn(seat) === uid)
    void selfSettingRoomMicMuteStatusProvider(this.roomId).mute(mine?.isMute ?? true)
    return seats
  }

  get #policy() {
    return agoraChannelLifecycleControllerProvider(this.roomId)
  }

  #failedToGoOnMic() {
    showCenterToast(tr('Failed to go on the microphone'))
    return false
  }
}
export const roomMicDataListProvider = RoomMicDataList.provider('roomMicDataListProvider')
