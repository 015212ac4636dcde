import { anyJson } from '#/model/record'
import { LuckyWheelResult } from '#/model/room/lucky'
import { act } from '#/services/actions'
import { HomeApi } from '#/services/api/home_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { AsyncRoomState } from '#/services/room_manager/room_state'

export const WheelStatus = { open: 0, running: 1, closed: 2, finished: 4 } as const

/** Milliseconds from the end of a lucky wheel until it is loaded again. Until then, the winner is shown. */
const WINNER_TIME = 6000

/**
 * The lucky wheel of a room, or null. Players pay to take part, and the wheel eliminates one after the other. The last
 * one wins all coins that were paid.
 */
export class RoomLuckyWheel extends AsyncRoomState<LuckyWheelResult | null> {
  /** The wheel's id and status when it was last opened automatically. So it opens once for each status. */
  shown = ''

  build(): Promise<LuckyWheelResult | null> {
    for (const event of ['LuckyWheelStartContent', 'LuckyWheelCancelContent'])
      this.onPush(event, anyJson, () => this.refresh())
    this.onPush('LuckyWheelInfo', LuckyWheelResult, (wheel) => this.reload(wheel))
    return this.whenSubscribed(() => HomeApi.luckyWheelGet(this.roomId))
  }

  refresh(): void {
    this.invalidate()
    meWallerDataProvider.existing()?.refresh() // the user may have got coins from a wheel that has ended
  }

  /**
   * Applies a wheel that the server has pushed. If it is closed, loads the current one instead. If it has finished,
   * does that 6 seconds later.
   */
  reload(wheel: LuckyWheelResult): void {
    if (wheel.wheelStatus === WheelStatus.closed) this.refresh()
    else if (wheel.wheelStatus === WheelStatus.finished) this.after(WINNER_TIME, () => this.refresh())
    else this.value = wheel
  }

  /** Pays for the user to take part in the wheel. Returns false if that has failed. */
  joinLuckyWheel(wheelId = this.value?.id): Promise<boolean> {
    return this.#act('join_wheel', HomeApi.luckyWheelJoin, wheelId)
  }

  starLuckyWheel(): Promise<boolean> {
    return this.#act('start_wheel', HomeApi.luckyWheelStar)
  }

  /** Cancels the wheel. All players get their coins back. */
  luckyWheelCancel(): Promise<boolean> {
    return this.#act('cancel_wheel', HomeApi.luckyWheelCancel)
  }

  /** Sends a request about the wheel, then reloads it: the request may have worked although its response was lost. */
  async #act(what: string, request: (wheelId: number) => Promise<boolean>, wheelId = this.value?.id): Promise<boolean> {
    const isDone = wheelId !== undefined && (await act(what, [wheelId], request))
    this.refresh()
    return isDone
  }
}
export const roomLuckyWheelProvider = RoomLuckyWheel.provider('roomLuckyWheelProvider')
