import { anyJson } from '#/model/record'
import { LuckyWheelResult } from '#/model/room/lucky'
import { act } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { AsyncRoomState } from '#/services/room_manager/room_state'

export const WheelStatus = { open: 0, running: 1, closed: 2, finished: 4 } as const

/** Milliseconds for which the winner stays on the screen. */
const GLORY = 6000

/** The lucky wheel of a room: players buy a place, it throws out one after the other, and the last one takes the pot. */
export class RoomLuckyWheel extends AsyncRoomState<LuckyWheelResult | null> {
  /** What everybody has been shown of it. */
  shown = ''

  build(): Promise<LuckyWheelResult | null> {
    for (const event of ['LuckyWheelStartContent', 'LuckyWheelCancelContent'])
      this.onPush(event, anyJson, () => this.refresh())
    this.onPush('LuckyWheelInfo', LuckyWheelResult, (wheel) => this.reload(wheel))
    return this.whenSubscribed(() => HomeApi.luckyWheelGet(this.roomId))
  }

  refresh(): void {
    this.invalidate()
    meWallerDataProvider.existing()?.refresh() // of a wheel that has ended, somebody gets coins
  }

  /** Takes over a wheel that the server has sent. */
  reload(wheel: LuckyWheelResult): void {
    if (wheel.wheelStatus === WheelStatus.closed) this.refresh()
    else if (wheel.wheelStatus === WheelStatus.finished) this.after(GLORY, () => this.refresh())
    else this.value = wheel
  }

  /** Buys a place. */
  joinLuckyWheel(wheelId = this.value?.id): Promise<boolean> {
    return this.#act('join_wheel', HomeApi.luckyWheelJoin, wheelId)
  }

  starLuckyWheel(): Promise<boolean> {
    return this.#act('start_wheel', HomeApi.luckyWheelStar)
  }

  /** Gives everybody their coins back. */
  luckyWheelCancel(): Promise<boolean> {
    return this.#act('cancel_wheel', HomeApi.luckyWheelCancel)
  }

  /** Maybe only the answer gets lost. */
  async #act(what: string, request: (wheelId: number) => Promise<boolean>, wheelId = this.value?.id): Promise<boolean> {
    const isDone = wheelId !== undefined && (await act(what, [wheelId], request))
    this.refresh()
    return isDone
  }
}
export const roomLuckyWheelProvider = RoomLuckyWheel.provider('roomLuckyWheelProvider')
