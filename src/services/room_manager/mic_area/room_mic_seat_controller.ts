import type { FaceModel } from '#/model/room/face'
import { UserRoomIdentity } from '#/model/room/room_info'
import { RoomMicModel } from '#/model/room/room_mic'
import { BaseQueue } from '#/services/room_manager/gift/base_queue'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { isMe } from '#/services/state_manager/authentication_state'
import { type AsyncValue, StateObject } from '#/state/state_object'
import { openUser } from '#/utils/links/open_user'
import { tr } from '#/utils/translate'
import { type ActionSheetItemModel, VomoActionSheetDialog } from '#/widgets/dialogs/vomo_action_sheet_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'
import { ListNotifier } from './list_notifier'
import { stagesOf } from './room_game_face_state'
import { roomMicDataListProvider, uidOn } from './room_mic_data_list'

type Operation = 'upMic' | 'downMic' | 'mute' | 'lock'
type Seats = AsyncValue<readonly RoomMicModel[]>

const item = (title: string, act: () => Promise<unknown>): ActionSheetItemModel => ({
  title,
  action(close) {
    void act()
    close()
  },
})

/** A seat of the room, with the actions for it. Its state is updated when the list of seats changes. */
export class RoomMicSeatController extends StateObject<RoomMicModel> {
  /** Faces to show on the seat. Only the first one is visible. */
  readonly faceQueue = new ListNotifier<{ id: string; face: FaceModel }>()
  readonly giftQueue = new BaseQueue<string>()
  readonly running = new ListNotifier<Operation>()

  constructor(
    readonly roomId: string,
    readonly position: number,
  ) {
    super()
  }

  build(): RoomMicModel {
    const { position } = this
    const update = ({ value: seats }: Seats, { value: former }: Seats) => {
      const seat = seats?.[position]
      if (!seat || seat.equals(former?.[position])) return
      if (uidOn(seat) !== uidOn(this.state)) {
        this.faceQueue.clear()
        this.giftQueue.invalidate()
      }
      this.state = seat
    }
    this.onDispose(this.#seats.listen(update))
    return this.#seats.value?.[position] ?? new RoomMicModel({ position, isLock: false, isMute: false })
  }

  /**
   * Handles a tap on the seat. `seat` is what the user saw: if somebody has just left it, the tap was meant for them
   * and must not take the seat.
   */
  onMicTap(seat: RoomMicModel): void {
    const { isLock, roomUserBaseDto } = seat
    const identity = roomIdentifyProvider(this.roomId).value
    if (roomUserBaseDto) {
      const { uid } = roomUserBaseDto.userBase
      if (isMe(uid))
        void VomoActionSheetDialog.show([
          item(tr('Leave the Mic'), () => this.downMic()),
          item(tr('Check Profile'), () => openUser(uid)),
        ])
      else void openUser(uid)
    } else if (identity === UserRoomIdentity.audience) {
      if (!isLock) void this.upMic()
    } else if (identity) this.#showEmptyMicOperateDialog()
  }

  async upMic(): Promise<void> {
    const running = this.#once('upMic', async () => {
      if (await this.#seats.upMic(this.position)) await this.#seats.future.catch(() => {}) // `upMic` reloads them
    })
    if (!running) showCenterToast(tr('Going on the mic...'))
    await running
  }

  async downMic(): Promise<void> {
    const reply = this.#once('downMic', () => this.#seats.leave(this.position))
    if (!reply) showCenterToast(tr('Leaving the mic...'))
    else if (!(await reply)?.uid) showCenterToast(tr('Operation failed'))
  }

  /** Mutes or unmutes the seat, unless such a request is already running. */
  async doMuteSeat(isMute: boolean): Promise<void> {
    await this.#once('mute', () => this.#seats.muteSeat(this.position, isMute))
  }

  /**
   * Shows a face that the user on this seat has sent. Most disappear after 2 seconds. A game, such as a die, disappears
   * 1 second after its result, and an animated face for nobles when it has ended.
   */
  addFace(id: string, face: FaceModel): void {
    const task = { id, face }
    const removeAfter = (milliseconds: number) => this.after(milliseconds, () => this.faceQueue.remove(task))
    this.faceQueue.add(task)
    if (face.isGame) {
      const last = stagesOf(face, id).at(-1)!
      const end = this.onDispose(
        last.listen(() => {
          end()
          removeAfter(1000)
        }),
      )
    } else if (!face.aristocracyInfo || !face.dynamicPic.endsWith('.svga')) removeAfter(2000)
  }

  /** Queues the animation of a gift that the user on this seat has received. It plays on the seat. */
  addGiftAnimation(url: string): void {
    this.giftQueue.addTask(url)
  }

  /** Shows a welcome at this seat for 9.5 seconds, after the signed-in user has entered the room. */
  addWelcome(): void {
    this.state = this.state.copyWith({ isNeedShowWelcome: true })
    this.after(9500, () => {
      this.state = this.state.copyWith({ isNeedShowWelcome: false })
    })
  }

  #showEmptyMicOperateDialog() {
    const { isMute, isLock } = this.state
    void VomoActionSheetDialog.show([
      item(tr('Take the Mic'), () => this.upMic()),
      item(tr(isMute ? 'Unmute the Mic' : 'Mute the Mic'), () => this.doMuteSeat(!isMute)),
      item(tr(isLock ? 'Unblock the Mic' : 'Block the Mic'), () => this.#lock(!isLock)),
    ])
  }

  async #lock(isLock: boolean) {
    await this.#once('lock', () => this.#seats.lock(this.position, isLock))
  }

  get #seats() {
    return roomMicDataListProvider(this.roomId)
  }

  /** Runs an operation, unless the same one is already running. Returns undefined in that case. */
  #once<T>(operation: Operation, run: () => Promise<T>): Promise<T> | undefined {
    if (this.running.state.includes(operation)) return
    this.running.add(operation)
    return this.keepAliveDuring(run().finally(() => this.running.remove(operation)))
  }
}
export const roomMicSeatControllerProvider = RoomMicSeatController.provider('roomMicSeatControllerProvider')
