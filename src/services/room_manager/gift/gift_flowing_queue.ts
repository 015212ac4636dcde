import { type RoomScreenGiftMsg, SendType } from '#/model/gift/room_gift'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import type { Unsubscribe } from '#/state/notifier'
import { tr } from '#/utils/translate'

/** One user gives others one kind of gift, maybe many times. */
export interface GiftFlowingRenderData {
  readonly key: string
  /** The last of them, with the totals. */
  readonly message: RoomScreenGiftMsg
  readonly target: string
  readonly isSelf: boolean
  /** Coins that the last one won. */
  readonly addCoinCount: number
  readonly time: number
}

/** Milliseconds for which a gift stays. */
const LIFE = 5000

function targetOf({ sendType, uids, targetUsers }: RoomScreenGiftMsg): string {
  if (sendType === SendType.onMic) return tr('All Mic')
  if (sendType === SendType.onRoom) return tr('All Room')
  if (sendType === SendType.multi) return tr('{} People', uids.length)
  return targetUsers?.nick ?? ''
}

/** Who is giving what to whom. The last notice is seen above the one before it, and those before them wait out of sight. */
export class GiftFlowingQueue extends RoomState<readonly GiftFlowingRenderData[]> {
  #end: Unsubscribe | undefined

  build(): readonly GiftFlowingRenderData[] {
    this.#end = undefined
    return []
  }

  #dropOld() {
    const live = this.state.filter(({ time }) => Date.now() - time < LIFE)
    if (live.length < this.state.length) this.state = live
    this.#end = live.length ? this.after(2000, () => this.#dropOld()) : undefined
  }

  /** Gives how many gifts of the combo were told before, or nothing when its notice waits for more news. */
  add(message: RoomScreenGiftMsg): number | undefined {
    const { event, userInfo, gift, isLuckyGift, isHideLuckyGift, totalCoinCount } = message
    const target = targetOf(message)
    const key = `${userInfo.uid}-${target}-${gift.id}`
    const at = this.state.findIndex((notice) => notice.key === key)
    const former = this.state[at]?.message
    if (former && isLuckyGift && !isHideLuckyGift && event !== 'LuckyGiftSendMsg') return

    const isSelf = isMe(userInfo.uid)
    const addCoinCount = former ? Math.max(0, totalCoinCount - former.totalCoinCount) : 0
    const notice = { key, message, target, isSelf, addCoinCount, time: Date.now() }
    const others = this.state.filter((notice) => notice.key !== key)
    const isNearby = former && others.length <= at + 2
    // A new notice takes the lower place, unless the user sees his own there.
    const lower = others.length - (others.at(-2)?.isSelf && !isSelf ? 2 : 1)
    this.state = others.toSpliced(isNearby ? at : Math.max(0, lower), 0, notice)
    this.#end ??= this.after(LIFE, () => this.#dropOld())
    return former?.totalGiftCount ?? 0
  }
}
export const giftFlowingQueueProvider = GiftFlowingQueue.provider('giftFlowingQueueProvider')
