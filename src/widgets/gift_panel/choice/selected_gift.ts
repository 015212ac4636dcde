import type { GiftModel, TabGiftModel } from '#/model/gift/gift'
import { RoomState } from '#/services/room_manager/room_state'
import { giftPanelSelectedStateProvider, tabGiftListProvider } from './gift_list'

/** Behind the first cell of the backpack, which is no gift. */
const anySignal = ({ giftInfoDTOS: gifts }: TabGiftModel) => gifts?.find((gift) => !gift.isDressUp)

/** The gift that a room's gift panel sends: the one chosen in the tab that it shows, at first its first one. */
export class SelectedGift extends RoomState<GiftModel | undefined> {
  #chosen = new Map<number, GiftModel | undefined>()

  /** No other gift takes the place of one that can't be had any more. */
  build(): GiftModel | undefined {
    this.watch(tabGiftListProvider())
    this.watch(giftPanelSelectedStateProvider())
    const { tab } = giftPanelSelectedStateProvider()
    if (!tab) return
    if (!this.#chosen.has(tab.tabId)) this.#chosen.set(tab.tabId, anySignal(tab))
    return tab.giftInfoDTOS?.find((gift) => gift.isSame(this.#chosen.get(tab.tabId)))
  }

  /** In the tab on the screen. */
  set(gift: GiftModel): void {
    const { tab } = giftPanelSelectedStateProvider()
    if (tab) this.#chosen.set(tab.tabId, gift)
    this.state = gift
  }

  /** The first gift of each tab. */
  defaultSelected(): void {
    this.#chosen.clear()
    this.invalidate()
  }
}
export const selectedGiftProvider = SelectedGift.provider('selectedGiftProvider')

/** How many of it each receiver gets. Another gift begins with its own number. */
export class GiftSendCount extends RoomState<number> {
  #gift: GiftModel | undefined
  #count = 1

  build(): number {
    const gift = this.watch(selectedGiftProvider(this.roomId))
    if (gift && !gift.isSame(this.#gift)) this.#count = Math.max(1, gift.defaultGiftNum ?? 1)
    this.#gift = gift
    return this.#count
  }

  set(count: number): void {
    this.#count = count
    this.state = count
  }
}
export const giftSendCountProvider = GiftSendCount.provider('giftSendCountProvider')
