import { PkModel, type PkUserModel } from '#/model/room/room_push'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { AsyncRoomState, RoomState } from '#/services/room_manager/room_state'
import { serverNow } from '#/utils/server_clock'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'

export type VomoPKType = 'none' | 'double' | 'multi'

const BEGIN = 1
const SCORE = 2
const END = 3
const RESULT = 4

export const RED = 1
export const BLUE = 2

/** Returns the side with the given colour, `RED` or `BLUE`, in a PK between two users. */
export const sideOf = (sides: readonly PkUserModel[], identity: number): PkUserModel | undefined =>
  sides.find((side) => side.identity === identity)

/** The current PK of a room, or null. A PK is a contest between users: the one who receives the most gifts wins. */
export class PKData extends AsyncRoomState<PkModel | null> {
  /**
   * True while the view of a PK with more than two sides is minimized, as it is at first. Other PKs can't be minimized.
   */
  isMini = true

  async build(): Promise<PkModel | null> {
    this.onPush('RoomPkInfoUpdate', PkModel, (pk) => this.onUpdate(pk))
    const pk = await RoomApi.getRoomPkInfo(this.roomId)
    this.isMini = true
    return pk?.pkInfo ? pk.copyWith({ eventType: BEGIN }) : this.#findEnd()
  }

  /**
   * Called when the server has no current PK. If this phone still shows one, it may have ended while the connection was
   * lost: then shows its result, or keeps it until its time is up if the server has no result.
   */
  async #findEnd(): Promise<PkModel | null> {
    const { value: pk } = this
    if (!pk?.pkInfo) return null
    const end = await RoomApi.getRoomPkInfo(this.roomId, pk.pkInfo.pkId)
    if (end?.pkInfo && this.value === pk) this.#celebrate(end)
    return end || pk.pkInfo.countdown < serverNow() ? null : pk
  }

  get isPking(): boolean {
    return !!this.value
  }

  get pkType(): VomoPKType {
    const sides = this.value?.pkInfo?.pkMap.length ?? 0
    return sides > 2 ? 'multi' : sides === 2 ? 'double' : 'none'
  }

  onUpdate(pk: PkModel): void {
    const { eventType, pkInfo } = pk
    if (eventType === BEGIN || eventType === SCORE) {
      if (!pkInfo || pkInfo.pkMap.length < 2) return
      if (eventType === BEGIN) pkResultDataProvider(this.roomId).state = null
      this.value = pk
    } else if (eventType === END || eventType === RESULT) {
      if (eventType === RESULT) this.#celebrate(pk)
      this.value = null
    }
  }

  /** Shows the winner of a PK, who is the first in the list. If nobody has any points, shows a result without one. */
  #celebrate(pk: PkModel) {
    const leader = pk.pkInfo?.pkMap[0]
    if (!leader) return
    if (leader.pkScore > 0) roomGiftControllerProvider(this.roomId).addNext(leader.userInfo)
    else if (isRoomOnScreen()) pkResultDataProvider(this.roomId).state = pk
  }

  /** Asks for confirmation, then ends the PK before its time is up. */
  async onTurnOff(): Promise<void> {
    const headline = tr('Turn off PK')
    const desc = tr('PK is not finished, Are you sure to turn off it?')
    if (!(await VomoGeneralDialog.ask({ headline, desc }))) return
    if (await act('pk_end', [this.roomId], RoomApi.pkEnd)) this.value = null
  }

  onMini(): void {
    this.isMini = !this.isMini
    this.notifyListeners()
  }
}
export const pkDataProvider = PKData.provider('pkDataProvider')

/** The result that is shown after a PK without a winner, otherwise null. */
export class PKResultData extends RoomState<PkModel | null> {
  build() {
    return null
  }
}
export const pkResultDataProvider = PKResultData.provider('pkResultDataProvider')
