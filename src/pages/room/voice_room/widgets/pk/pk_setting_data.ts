import { UserRoomIdentity } from '#/model/room/room_info'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { roomMicDataListProvider, uidOn } from '#/services/room_manager/mic_area/room_mic_data_list'
import { BLUE, RED, type VomoPKType } from '#/services/room_manager/pk/pk_data'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { RoomState } from '#/services/room_manager/room_state'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

interface PkSetting {
  readonly pkType: VomoPKType
  /** Duration of the PK in minutes. */
  readonly time: number
  /**
   * IDs of the participants. In a PK between two, the first is red and the second is blue. Either one is undefined
   * until it is chosen.
   */
  readonly uids: readonly (number | undefined)[]
}

/** The settings of a PK that the user is preparing. */
export class PkSettingData extends RoomState<PkSetting> {
  build(): PkSetting {
    this.onDispose(this.#seats.listen(() => this.#dropWhoLeft()))
    return { pkType: 'double', time: 3, uids: [] }
  }

  get #seats() {
    return roomMicDataListProvider(this.roomId)
  }

  get count(): number {
    return this.state.uids.filter(Boolean).length
  }

  get isChooseAll(): boolean {
    const { onMicList } = this.#seats
    return onMicList.length > 0 && onMicList.every((seat) => this.state.uids.includes(uidOn(seat)))
  }

  /**
   * Adds a user to the participants, or removes them if they were chosen before. If a PK between two already has both
   * participants, a toast says so instead.
   */
  onSelected(uid: number): void {
    const { pkType, uids } = this.state
    if (uids.includes(uid)) this.#choose(this.#without(uid))
    else if (pkType === 'multi') this.#choose([...uids, uid])
    else if (!uids[0]) this.#choose([uid, uids[1]])
    else if (!uids[1]) this.#choose([uids[0], uid])
    else showCenterToast(tr('Unable to add more users'))
  }

  onChooseAll(): void {
    const { uids } = this.state
    this.#choose(this.isChooseAll ? [] : [...new Set([...uids, ...this.#seats.onMicList.map(uidOn)])])
  }

  setPkType(pkType: VomoPKType): void {
    if (pkType !== this.state.pkType) this.state = { ...this.state, pkType, uids: [] }
  }

  onChangedTime(time: number): void {
    this.state = { ...this.state, time }
  }

  /**
   * Starts the PK. Returns false if fewer than two participants are chosen, if the user is no longer the owner or an
   * admin, or if the request fails.
   */
  async onStartPK(): Promise<boolean> {
    const { time, uids } = this.state
    if (roomIdentifyProvider(this.roomId).value === UserRoomIdentity.audience) {
      showCenterToast(tr('Please contact the administrator.'))
      return false
    }
    const seats = uids.flatMap((uid) => (uid && this.#seats.findMicById(uid)) || [])
    if (seats.length < 2) return false
    const users = seats.map((seat, i) => ({
      uid: uidOn(seat)!,
      identity: [RED, BLUE][i] ?? null,
      micIndex: seat.position,
    }))
    return act('pk_begin', [this.roomId, time, users], RoomApi.pkBegin, { done: tr('Start successfully') })
  }

  #choose(uids: PkSetting['uids']) {
    this.state = { ...this.state, uids }
  }

  #without(uid: number | undefined) {
    const { pkType, uids } = this.state
    return pkType === 'double' ? uids.map((one) => (one === uid ? undefined : one)) : uids.filter((one) => one !== uid)
  }

  #dropWhoLeft() {
    for (const uid of this.state.uids) if (uid && !this.#seats.findMicById(uid)) this.#choose(this.#without(uid))
  }
}
export const pkSettingDataProvider = PkSettingData.provider('pkSettingDataProvider')
