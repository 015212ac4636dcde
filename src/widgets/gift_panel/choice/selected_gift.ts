import type { GiftModel, TabGiftModel } from '#/model/gift/gift'
import { RoomState } from '#/services/room_manager/room_state'
import { giftPanelSelectedStateProvider, tabGiftListProvider } from './gift_list'

/** Returns the first gift of a tab. It skips the first cell of the backpack, which isn't a gift. */
const firstGift = ({ giftInfoDTOS: gifts }: TabGiftModel) => gifts?.find((gift) => !gift.isDressUp)

/**
 * Gift that is selected in the open tab of a room's gift panel. Each tab remembers its own; at first, it is the tab's
 * first gift.
 */
export class SelectedGift extends RoomState<GiftModel | undefined> {
  #chosen = new Map<number, GiftModel | undefined>()

  /**
   * If the selected gift is no longer available, no gift is selected, so that the user can't send another one by
   * accident.
   */
  build(): GiftModel | undefined {
    this.watch(tabGiftListProvider())
    this.watch(giftPanelSelectedStateProvider())
    const { tab } = giftPanelSelectedStateProvider()
    if (!tab) return
    if (!this.#chosen.has(tab.tabId)) this.#chosen.set(tab.tabId, firstGift(tab))
    return tab.giftInfoDTOS?.find((gift) => gift.isSame(this.#chosen.get(tab.tabId)))
  }

  /** Selects a gift of the open tab. */
  set(gift: GiftModel): void {
    const { tab } = giftPanelSelectedStateProvider()
    if (tab) this.#chosen.set(tab.tabId, gift)
    this.state = gift
  }

  /** Selects the first gift in each tab again. */
  defaultSelected(): void {
    this.#chosen.clear()
    this.invalidate()
  }
}
export const selectedGiftProvider = SelectedGift.provider('selectedGiftProvider')

/**
 * Number of gifts that each receiver gets. When the user selects another gift, this becomes that gift's default number.
 */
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
