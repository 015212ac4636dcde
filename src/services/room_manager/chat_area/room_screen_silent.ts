import { formatString, inMilliseconds } from '../../../extension/ex_date'
import type { End } from '../../../state/notifier'
import { StateObject } from '../../../state/state_object'
import { serverNow } from '../../../utils/server_clock'
import { leftToRight, tr } from '../../../utils/translate'
import { showToast } from '../../../widgets/vomo_toast'

const LONGEST_TIMER = 2 ** 31 - 1

/** Until when the user may not write in a room's chat, by the server's clock; 0 while he may. */
export class RoomScreenSilent extends StateObject<number> {
  #end: End | undefined

  constructor(readonly roomId: string) {
    super()
  }

  build(): number {
    return 0
  }

  setSilent(endTime: number): void {
    this.#end?.()
    this.state = endTime
    const left = Math.min(inMilliseconds(endTime) - serverNow(), LONGEST_TIMER)
    if (endTime) this.#end = this.after(left, () => this.setSilent(0))
  }

  /** Tells the user when he may write again. */
  tell(): void {
    const end = leftToRight(formatString(this.state, 'yyyy-MM-dd HH:mm:ss'))
    showToast(tr('You can send text after the countdown ends {}', end), { alignment: 'bottom' })
  }
}
export const roomScreenSilentProvider = RoomScreenSilent.provider('roomScreenSilentProvider')
