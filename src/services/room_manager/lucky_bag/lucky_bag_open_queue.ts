import type { LuckyBagModel } from '#/model/room/lucky'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { RoomState } from '#/services/room_manager/room_state'
import { retryImport } from '#/utils/wait'

/**
 * Lets the user open lucky bags whose time has come, one after the other. Waits while the user is giving gifts, and
 * stops when they leave the room.
 */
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
    const { openLuckyBag } = await retryImport(() => import('./open_lucky_bag'))
    // This object may exist longer than the user is in the room, because a running request keeps the list of bags
    // alive.
    const isInRoom = () => !this.isDisposed && roomManagerProvider().currentRoomID === this.roomId
    while (isInRoom() && !isGivingProvider().state) {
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
