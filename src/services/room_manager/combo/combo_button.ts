import { RoomScreenGiftMsg, type SendRoomGiftRequest } from '#/model/gift/room_gift'
import { ReplyCode } from '#/services/http/reply_code'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { sendCombo } from '#/services/room_manager/gift/send_gift'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import type { Unsubscribe } from '#/state/notifier'
import { wait } from '#/utils/wait'
import { showToast } from '#/widgets/vomo_toast'

/** Milliseconds after the user's last gift, until the combo button starts to fade out. */
const SPAN = 5000
/** Duration of the fade-out of the combo button, in milliseconds. */
const FADE = 500
/** Shortest time between two requests that send the gift again, in milliseconds. */
const PAUSE = 200

/**
 * Sends a gift again for each tap on the combo button. Taps during a request are counted and sent together by the next
 * request, or dropped if the server refuses the gift.
 */
class Combo {
  #taps = 0
  #isSending = false

  constructor(readonly request: SendRoomGiftRequest) {}

  /** Drops the taps that haven't been sent to the server yet. */
  end(): void {
    this.#taps = 0
  }

  tap(): void {
    this.#taps++
    if (!this.#isSending) void this.#send()
  }

  async #send() {
    this.#isSending = true
    while (this.#taps) {
      const request = this.request.copyWith({ comboCount: this.#taps })
      this.#taps = 0
      const [reply] = await Promise.all([sendCombo(request), wait(PAUSE)])
      meWallerDataProvider.existing()?.refresh()
      if (!reply || reply.code === ReplyCode.success) continue
      if (reply.message) showToast(reply.message)
      this.end()
    }
    this.#isSending = false
  }
}

interface Shown {
  readonly combo: Combo
  /** Time at which the button starts to fade out. It moves when the user's next gift arrives in the room. */
  readonly endsAt: number
  /** True while the button fades out. It ignores taps then. */
  readonly isLeaving?: boolean
}

/** The button that sends the last gift again; undefined while it is hidden. */
export class ComboButton extends RoomState<Shown | undefined> {
  #stopTimer: Unsubscribe = () => {}
  #endGiving: Unsubscribe = () => {}
  #lastGift = {}

  build(): undefined {
    this.onPush('roomScreenSendGiftComboEvent', RoomScreenGiftMsg, ({ uid, gift }) => {
      if (gift.isCombo > 0 && isMe(uid)) this.combo()
    })
    this.onDispose(() => {
      this.state?.combo.end()
      this.#endGiving()
    })
  }

  /**
   * Hides the button while another gift is being sent. Returns a function that shows it for that gift, unless the user
   * has sent yet another one in the meantime.
   */
  hideWhileSending(): (request: SendRoomGiftRequest) => void {
    const gift = {}
    this.#lastGift = gift
    this.#hide()
    return (request) => {
      if (this.#lastGift === gift && !this.isDisposed) this.show(request)
    }
  }

  show(request: SendRoomGiftRequest): void {
    this.#endGiving()
    this.#endGiving = isGivingProvider().begin()
    this.#stay(new Combo(request))
  }

  tap(): void {
    const { state } = this
    if (state && !state.isLeaving) state.combo.tap()
  }

  /** Restarts the countdown of the button. Called when the user's gift arrives in the room. */
  combo(): void {
    const { state } = this
    if (state && !state.isLeaving) this.#stay(state.combo)
  }

  dismiss(): void {
    this.state?.combo.end()
    this.#hide()
  }

  #hide() {
    this.#stopTimer()
    this.#endGiving()
    this.state = undefined
  }

  #stay(combo: Combo) {
    this.#stopTimer()
    const endsAt = Date.now() + SPAN
    this.state = { combo, endsAt }
    this.#stopTimer = this.after(SPAN, () => {
      this.state = { combo, endsAt, isLeaving: true }
      this.#stopTimer = this.after(FADE, () => this.dismiss())
    })
  }
}
export const comboButtonProvider = ComboButton.provider('comboButtonProvider')
