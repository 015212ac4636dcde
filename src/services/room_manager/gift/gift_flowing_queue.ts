import { type RoomScreenGiftMsg, SendType } from '#/model/gift/room_gift'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import type { Unsubscribe } from '#/state/notifier'
import { tr } from '#/utils/translate'

/**
 * A notice that a user gives a gift to others. If they give it many times in a row, the same notice counts all of them.
 */
export interface GiftFlowingRenderData {
  readonly key: string
  /** The push about the latest gift of this notice, with the totals so far. */
  readonly message: RoomScreenGiftMsg
  readonly target: string
  readonly isSelf: boolean
  /** Coins that lucky gifts have won since the last change of this notice. 0 if the notice is new. */
  readonly addCoinCount: number
  readonly time: number
}

/**
 * Shortest time that a notice stays after its latest gift, in milliseconds. Old notices are removed every 2 seconds.
 */
const NOTICE_TIME = 5000

function targetOf({ sendType, uids, targetUsers }: RoomScreenGiftMsg): string {
  if (sendType === SendType.onMic) return tr('All Mic')
  if (sendType === SendType.onRoom) return tr('All Room')
  if (sendType === SendType.multi) return tr('{} People', uids.length)
  return targetUsers?.nick ?? ''
}

/** Notices about gifts that users are giving now. The view shows the last two entries, the last one on top. */
export class GiftFlowingQueue extends RoomState<readonly GiftFlowingRenderData[]> {
  #end: Unsubscribe | undefined

  build(): readonly GiftFlowingRenderData[] {
    this.#end = undefined
    return []
  }

  #dropOld() {
    const live = this.state.filter(({ time }) => Date.now() - time < NOTICE_TIME)
    if (live.length < this.state.length) this.state = live
    this.#end = live.length ? this.after(2000, () => this.#dropOld()) : undefined
  }

  /**
   * Adds a gift to its notice, or creates one. Returns the number of gifts that the notice had before. Returns
   * undefined if the notice stays as it is: further lucky gifts are only counted when the push with their prize
   * arrives.
   */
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
    // A new notice gets the lower visible place, unless the user's own notice is there.
    const lower = others.length - (others.at(-2)?.isSelf && !isSelf ? 2 : 1)
    this.state = others.toSpliced(isNearby ? at : Math.max(0, lower), 0, notice)
    this.#end ??= this.after(NOTICE_TIME, () => this.#dropOld())
    return former?.totalGiftCount ?? 0
  }
}
export const giftFlowingQueueProvider = GiftFlowingQueue.provider('giftFlowingQueueProvider')
