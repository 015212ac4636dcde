import type { AssetAnimation } from '#/gen/assets'
import type { LuckBigPayload } from '#/model/gift/banner'
import { isMe } from '#/services/state_manager/authentication_state'
import { RoomQueue } from './base_queue'

interface Win {
  readonly win: LuckBigPayload
  readonly film: AssetAnimation
}

/** Animations for coins that lucky gifts have won. Up to three play at once. */
export class LuckyGiftController extends RoomQueue<Win> {
  protected override readonly places = 3

  /** Queues the animation for a lucky gift that has won coins. Only the winner sees wins of 2 to 4 times the price. */
  addGift(win: LuckBigPayload, id: string): void {
    const times = Math.trunc(win.multiply ?? 0)
    const isSelf = isMe(win.userBaseInfo.uid)
    if (times > 1 && times < 5 && !isSelf) return
    const size = times < 10 ? 'small' : times < 20 ? 'medium' : 'big'
    this.addTask({ win, film: `assets/animations/luck_win_${size}.mp4` }, { isSelf, ...(id && { key: id }) })
  }
}
export const luckyGiftControllerProvider = LuckyGiftController.provider('luckyGiftControllerProvider')

const STEPS = [5000, 2000, 1000, 500, 400, 300, 200, 100, 88, 66, 50, 30, 20, 10] as const
const stepOf = (total: number) => STEPS.find((step) => step <= total)

interface LuckyNumber {
  readonly nick: string
  readonly film: AssetAnimation
}

/**
 * Plays an animation with the sender's name when they have sent 10 lucky gifts in a row, and at each further number in
 * `STEPS`.
 */
export class LuckyNumController extends RoomQueue<LuckyNumber> {
  addCombo({ uid, nick }: { uid: number; nick: string }, total: number, former: number): void {
    const step = stepOf(total)
    if (!step || step <= (stepOf(former) ?? 0)) return
    this.addTask({ nick, film: `assets/animations/luck_num${step}.mp4` }, { isSelf: isMe(uid) })
  }
}
export const luckyNumControllerProvider = LuckyNumController.provider('luckyNumControllerProvider')
