import type { LuckyBagModel } from '#/model/room/lucky'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { RoomState } from '#/services/room_manager/room_state'
import { fetched } from '#/utils/wait'

/** Has the user open one bag after the other, but begins with none while he gives gifts. */
export class LuckyBagOpenQueue extends RoomState<void> {
  readonly #waiting: LuckyBagModel[] = []
  #isShowing = false

  build(): void {
    this.onDispose(isGivingProvider().listen(() => void this.#dequeue()))
  }

  enqueue(bag: LuckyBagModel): void {
    this.#waiting.push(bag)
    void this.#dequeue()
  }

  async #dequeue() {
    if (isGivingProvider().state || this.#isShowing || !this.#waiting.length) return
    this.#isShowing = true
    const { openLuckyBag } = await fetched(() => import('./open_lucky_bag'))
    while (!this.isDisposed && !isGivingProvider().state) {
      const bag = this.#waiting.shift()
      if (!bag) break
      const opened = openLuckyBag(bag)
      const end = this.onDispose(opened.close)
      await opened
      end()
    }
    this.#isShowing = false
  }
}
export const luckyBagOpenQueueProvider = LuckyBagOpenQueue.provider('luckyBagOpenQueueProvider')
