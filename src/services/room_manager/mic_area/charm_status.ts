import { bool } from '#/model/record'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'
import { StateObject } from '#/state/state_object'

/** Whether the room counts the gifts that each user on a seat receives. If so, the seats show their value ("charm"). */
export class CharmStatus extends AsyncRoomState<boolean> {
  build(): Promise<boolean> {
    this.onPush('RoomMicCharmIsEnableEvent', bool, (isEnabled) => {
      this.value = isEnabled
    })
    return RoomApi.isCharmEnable(this.roomId)
  }

  /** Switches the counting of gifts on if it is off, and off if it is on, for everybody in the room. */
  async updateStatus(): Promise<void> {
    const change = async (isWanted: boolean) => {
      const isEnabled = await RoomApi.updateCharmStatus(this.roomId, isWanted)
      if (isEnabled !== null) this.value = isEnabled
    }
    await this.keepAliveDuring(act(`charm ${this.roomId}`, [!this.value], change))
  }
}
export const charmStatusProvider = CharmStatus.provider('charmStatusProvider')

/** The currency in which the seats show the value of received gifts, as a number of `DigitalCurrency`. */
export class DigitalCurrencyNotifier extends StateObject<number> {
  build(): number {
    return 1
  }
}
export const digitalCurrencyControllerProvider = DigitalCurrencyNotifier.provider('digitalCurrencyControllerProvider', {
  keepAlive: true,
})
