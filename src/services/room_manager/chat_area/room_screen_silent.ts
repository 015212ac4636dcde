import { formatString, inMilliseconds } from '#/extension/ex_date'
import { int, opt, or, record } from '#/model/record'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import type { Unsubscribe } from '#/state/notifier'
import { serverNow } from '#/utils/server_clock'
import { leftToRight, tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'

class Silence extends record('Silence', { eventType: or(int, 0), uid: opt(int), endTime: or(int, 0) }) {}

/** Time until which the user may not write in the room's chat, by the server's clock; 0 if they may write. */
export class RoomScreenSilent extends RoomState<number> {
  #end: Unsubscribe | undefined

  build(): number {
    this.onPush('RoomUserPublicScreenSilenceUpdate', Silence, ({ eventType, uid, endTime }) => {
      if (!isMe(uid)) return
      this.setSilent(eventType === 2 ? 0 : endTime)
      if (eventType === 1 && endTime) this.tell()
    })
    return 0
  }

  setSilent(endTime: number): void {
    this.#end?.()
    this.state = endTime
    if (endTime) this.#end = this.after(inMilliseconds(endTime) - serverNow(), () => this.setSilent(0))
  }

  /** Shows a toast with the time from which the user may write again. */
  tell(): void {
    const end = leftToRight(formatString(this.state, 'yyyy-MM-dd HH:mm:ss'))
    showToast(tr('You can send text after the countdown ends {}', end), { alignment: 'bottom' })
  }
}
export const roomScreenSilentProvider = RoomScreenSilent.provider('roomScreenSilentProvider')
