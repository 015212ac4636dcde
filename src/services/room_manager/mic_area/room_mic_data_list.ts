import { UserRoomIdentity } from '#/model/room/room_info'
import { RoomMicListModel, RoomMicModel } from '#/model/room/room_mic'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { RoomApi } from '#/services/api/room_api'
import { ReplyCode } from '#/services/http/reply_code'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncRoomState, RoomState } from '#/services/room_manager/room_state'
import { microphoneFault } from '#/services/room_manager/rtc/microphone'
import { selfSettingRoomMicMuteStatusProvider } from '#/services/room_manager/rtc/self_setting_room_mute_status'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { Notifier } from '#/state/notifier'
import { MissingDataError } from '#/state/state_object'
import { makeTaskQueue } from '#/utils/async_tasks'
import { VomoPermissionManager } from '#/utils/phone/vomo_permission_manager'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { showCenterToast } from '#/widgets/vomo_toast'

type Seats = readonly RoomMicModel[]

/** Four empty seats that are shown if the real ones can't be loaded. */
export const placeholderSeats: Seats = [0, 1, 2, 3].map(
  (position) => new RoomMicModel({ position, isLock: false, isMute: false }),
)

export const uidOn = (seat: RoomMicModel) => seat.roomUserBaseDto?.userBase.uid
const isFree = (seat: RoomMicModel) => !seat.isLock && !seat.roomUserBaseDto

/**
 * The seats of a room, from which users can speak. If the first load fails, the value is `placeholderSeats`: check
 * `isKnown`.
 */
export class RoomMicDataList extends AsyncRoomState<Seats> {
  #endCheck = () => {}
  readonly #muteInOrder = makeTaskQueue()
  /**
   * Time of the user's last tap on "Leave the Mic". Undefined once they have taken a seat or unmuted themselves after
   * that. Until then they are silent, even if the server refuses and they stay on their seat.
   */
  readonly leftAt = new Notifier<number | undefined>(undefined)

  /**
   * Loads the seats, and checks them once more 5 seconds later: the response may lack what others have changed at the
   * same moment.
   */
  build(): Promise<Seats> {
    this.#checkLater()
    this.onPush('RoomMicUpdateEvent', RoomMicListModel, ({ micListInfo }) => this.refresh(micListInfo))
    this.onDispose(
      myUserInfoProvider().listen(({ value: me }, { value: before }) => {
        if (this.mySeat && before && !before.userBaseInfo.equals(me?.userBaseInfo)) void this.refreshNow()
      }),
    )
    return this.withPlaceholder(placeholderSeats, this.#load())
  }

  /** Loads the seats. Every room has some, so an empty response counts as a failure. It is retried twice. */
  async #load(): Promise<Seats> {
    const isLatest = this.latest()
    for (const delay of [350, 800, 0]) {
      const seats = await RoomApi.getRoomMicList(this.roomId)
      if (seats.length) return seats
      if (delay && isLatest()) await wait(delay)
    }
    throw new MissingDataError()
  }

  /** Applies seats that the server has sent. An empty list is ignored. */
  refresh(seats: Seats): void {
    if (seats.length) this.value = seats
  }

  /** Requests the seats without retries. Ignores the response if the seats have changed before it arrives. */
  async refreshNow(): Promise<void> {
    const { version } = this
    const seats = await RoomApi.getRoomMicList(this.roomId).catch(() => [])
    if (version === this.version) this.refresh(seats)
  }

  /**
   * True if the server has sent the seats. False while they load for the first time, or while placeholders are shown.
   */
  get isKnown(): boolean {
    return this.value !== undefined && this.value !== placeholderSeats
  }

  /** The seats on which somebody sits. */
  get onMicList(): Seats {
    return this.value?.filter((seat) => seat.roomUserBaseDto) ?? []
  }

  /** The seat of the signed-in user, if they have one. */
  get mySeat(): RoomMicModel | undefined {
    return this.findMicById(authenticationUIDProvider().value)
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
    return this.value?.find(isFree)
  }

  /**
   * Gives the user the first seat that is free and not locked, or the next one if somebody else was faster. Returns
   * whether they have a seat now. If not, a toast says so.
   */
  async upMicLeisureMic(): Promise<boolean> {
    if (!this.value) await this.future.catch(() => {})
    let seat = this.getLeisureMic()
    if (!this.mySeat && seat && !(await this.maySpeak())) return false
    for (let refused = -1; !this.mySeat; ) {
      if (!seat || seat.position <= refused) return failedToGoOnMic()
      if (await this.#take(seat.position)) break
      refused = seat.position
      // `value` may be older than the refusal: pushes can arrive later than responses.
      seat = (await RoomApi.getRoomMicList(this.roomId).catch(() => [])).find(isFree)
    }
    return true
  }

  /**
   * Asks for the microphone permission and takes the seat. Returns whether the user has it. If not, a toast says so.
   */
  async upMic(position: number): Promise<boolean> {
    return (await this.maySpeak()) && ((await this.#take(position)) || failedToGoOnMic())
  }

  /**
   * Called before a user gives up their seat. If they are muted there, they will be muted on the next one, too. The seat
   * is unmuted, since afterwards only the staff can do that, and the next user there couldn't be heard.
   */
  async #takeMuteAlong(): Promise<void> {
    const { mySeat } = this
    if (!mySeat?.isMute) return
    void this.#selfMute.mute(true)
    await this.muteSeat(mySeat.position, false)
  }

  async #take(position: number): Promise<boolean> {
    const leftAt = this.leftAt.state
    await this.#takeMuteAlong()
    const reply = await RoomApi.upMic(this.roomId, position)
    const isDone = Boolean(reply?.data?.roomId && reply.data.uid)
    this.invalidate()
    if (!isDone) await this.future.catch(() => {}) // they may have the seat although the response was lost
    const seat = isDone ? position : this.mySeat?.position
    if (seat === position && leftAt === this.leftAt.state) this.leftAt.state = undefined
    if (seat !== undefined && this.#selfMute.value) void this.muteSeat(seat, true)
    return seat === position
  }

  /**
   * Gives the owner a seat when they enter their room: the first one, even if it is locked. If somebody sits there,
   * another free one.
   */
  async ownerAutoUpMic(): Promise<void> {
    const findSeat = () => {
      const [first] = this.value ?? []
      if (!this.mySeat) return first?.roomUserBaseDto ? this.getLeisureMic() : first
    }
    if (!findSeat() || !(await this.maySpeak())) return
    const seat = findSeat() // others may have taken seats while the user was asked for the microphone
    if (seat) await this.#take(seat.position)
  }

  /** Silences the user at once, and takes them off their seat. */
  async leave(position: number) {
    this.leftAt.state = Date.now()
    await this.#takeMuteAlong()
    return this.#change(RoomApi.downMic(this.roomId, position))
  }

  /**
   * Mutes or unmutes the user and their seat. They are silent at once, even if the server refuses to mute the seat. They
   * are heard again only when it isn't muted any more.
   */
  async muteMyself(isMuted: boolean): Promise<void> {
    void this.#selfMute.mute(isMuted)
    if (!isMuted) this.leftAt.state = undefined
    await this.#muteInOrder(async () => this.mySeat && this.muteSeat(this.mySeat.position, isMuted))
  }

  get #selfMute() {
    return selfSettingRoomMicMuteStatusProvider(this.roomId)
  }

  /** Mutes or unmutes a seat. Returns whether the server has done it. */
  async muteSeat(position: number, isMute: boolean): Promise<boolean> {
    const reply = await this.#change((isMute ? RoomApi.muteMic : RoomApi.unMuteMic)(this.roomId, position))
    return reply?.code === ReplyCode.success && reply.data !== null
  }

  lock(position: number, isLock: boolean) {
    return this.#change(RoomApi.lockMic(this.roomId, position, isLock))
  }

  kickDown(position: number, uid: number) {
    return this.#change(RoomApi.kickDownMic(this.roomId, position, uid))
  }

  /**
   * Waits for a request that changes a seat. The server pushes the new seats then. If the room's channel isn't
   * subscribed, loads them instead.
   */
  async #change<T>(reply: Promise<T>): Promise<T> {
    await reply
    if (longLinkRoomIdHandlerProvider(this.roomId).state) this.#checkLater()
    else this.invalidate()
    return reply
  }

  #checkLater() {
    this.#endCheck()
    this.#endCheck = this.after(5000, () => void this.refreshNow())
  }

  async micAdjust(micType: number): Promise<boolean> {
    const isDone = await RoomApi.roomMicAdjust(this.roomId, micType)
    if (isDone) this.invalidate()
    return isDone
  }

  /**
   * Asks for the microphone permission. Returns false if the user denies it, or if they have left the room in the
   * meantime.
   */
  async maySpeak(): Promise<boolean> {
    const isAllowed = await VomoPermissionManager.microphone()
    if (roomManagerProvider().currentRoomID !== this.roomId) return false
    if (isAllowed) return true
    const hasMicrophone = await microphonePermission.hasMicrophone()
    showCenterToast(
      hasMicrophone
        ? tr("You havent't allowed to access the microphone.Please modfity the setting.")
        : tr('No microphone was found'),
    )
    return false
  }
}
export const roomMicDataListProvider = RoomMicDataList.provider('roomMicDataListProvider')

function failedToGoOnMic(): boolean {
  showCenterToast(tr('Failed to go on the microphone'))
  return false
}

/** The seats of the room on which somebody sits. */
export class VoiceRoomOnMicUserList extends RoomState<Seats> {
  build(): Seats {
    const seats = roomMicDataListProvider(this.roomId)
    this.watch(seats)
    return seats.onMicList
  }
}
export const voiceRoomOnMicUserListProvider = VoiceRoomOnMicUserList.provider('voiceRoomOnMicUserListProvider')

/** Whether the signed-in user has a seat. */
export class SelfOnMicStatus extends AsyncRoomState<boolean> {
  build(): boolean {
    const seats = roomMicDataListProvider(this.roomId)
    this.watch(seats)
    return seats.mySeat !== undefined
  }
}
export const selfOnMicStatusProvider = SelfOnMicStatus.provider('selfOnMicStatusProvider')

/**
 * The signed-in user's microphone. Only this decides whether they are heard: the voice engine and the views follow.
 * `muted`: the user has no seat or leaves it, the seat is muted, or they have muted themselves. `broken`: it should be
 * open, but doesn't work.
 */
export class MicrophoneStatus extends RoomState<'open' | 'muted' | 'broken'> {
  build() {
    const seats = roomMicDataListProvider(this.roomId)
    const selfMute = selfSettingRoomMicMuteStatusProvider(this.roomId)
    this.watch(seats)
    this.watch(selfMute)
    const hasLeft = this.watch(seats.leftAt) !== undefined
    const fault = this.watch(microphoneFault)
    if (seats.mySeat?.isMute !== false || selfMute.value !== false || hasLeft) return 'muted'
    return fault ? 'broken' : 'open'
  }
}
export const microphoneStatusProvider = MicrophoneStatus.provider('microphoneStatusProvider')
