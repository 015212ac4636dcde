import type { LuckyBagModel } from '../../../model/room/lucky'
import { fetched } from '../../../utils/wait'
import { RoomState } from '../room_state'

/** Has the user open one bag after the other, but begins with none while a gift is being sent. */
export class LuckyBagOpenQueue extends RoomState<void> {
  readonly #waiting: LuckyBagModel[] = []
  #isBlocked = false
  #isShowing = false

  build(): void {}

  enqueue(bag: LuckyBagModel): void {
    this.#waiting.push(bag)
    void this.#dequeue()
  }

  /** Who sends a gift holds the bags back until he is done. */
  changeBlock(isBlocked: boolean): void {
    this.#isBlocked = isBlocked
    void this.#dequeue()
  }

  async #dequeue() {
    if (this.#isBlocked || this.#isShowing) return
    this.#isShowing = true
    const { openLuckyBag } = await fetched(() => import('./open_lucky_bag'))
    for (let bag: LuckyBagModel | undefined; !this.isDisposed && (bag = this.#waiting.shift()); ) {
      const opened = openLuckyBag(bag)
      const end = this.onDispose(opened.close)
      await opened
      end()
    }
    this.#isShowing = false
  }
}
export const luckyBagOpenQueueProvider = LuckyBagOpenQueue.provider('luckyBagOpenQueueProvider')
