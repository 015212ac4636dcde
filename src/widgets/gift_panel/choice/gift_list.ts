import { BACKPACK, GiftPanelWrapper, type TabGiftModel } from '#/model/gift/gift'
import { RoomApi } from '#/services/api/room_api'
import { AsyncStateObject, MissingDataError, StateObject } from '#/state/state_object'

type Tabs = readonly TabGiftModel[]

/** What can be given: the tabs of the shop, and behind them the user's backpack. */
export class TabGiftList extends AsyncStateObject<Tabs> {
  async build(): Promise<Tabs> {
    const tabs = await RoomApi.tabGiftList()
    if (!tabs.length) throw new MissingDataError()
    return tabs
  }

  refresh(): void {
    this.invalidate()
  }
}
export const tabGiftListProvider = TabGiftList.provider('tabGiftListProvider')

/** The same, cut into the pages of the gift panel. */
export class GiftList extends StateObject<GiftPanelWrapper> {
  build(): GiftPanelWrapper {
    return GiftPanelWrapper.of(this.watch(tabGiftListProvider()).value ?? [])
  }

  /** The tab of a page; -1 for none. */
  findIndexFormTabs(page: number): number {
    const { giftList, tabKeepIndex } = this.state
    return page < giftList.length ? tabKeepIndex.findLastIndex((first) => first <= page) : -1
  }

  /** The last page that has a gift; -1 for none. */
  findTabBarIndexWithGiftId(giftId: number | null | undefined): number {
    return this.state.giftList.findLastIndex(({ giftInfoDTOS }) => giftInfoDTOS?.some(({ id }) => id === giftId))
  }
}
export const giftListProvider = GiftList.provider('giftListProvider')

/**
 * The page that the gift panel shows. It opens there again as long as the user is in the room, and stays at its tab
 * when the shop's list changes.
 */
export class GiftPageViewIndex extends StateObject<number> {
  #tabId: number | undefined
  #pageOfTab = 0

  build(): number {
    const { giftList } = this.watch(giftListProvider())
    this.#tabId ??= giftList[0]?.tabId
    const first = giftList.findIndex(({ tabId }) => tabId === this.#tabId)
    const last = giftList.findLastIndex(({ tabId }) => tabId === this.#tabId)
    return Math.max(0, Math.min(first + this.#pageOfTab, last))
  }

  /** The backpack may come later. */
  show(page: number | 'backpack'): void {
    const { giftList } = giftListProvider().state
    this.#tabId = page === 'backpack' ? BACKPACK : giftList[page]?.tabId
    this.#pageOfTab = page === 'backpack' ? 0 : page - giftList.findIndex(({ tabId }) => tabId === this.#tabId)
    this.invalidate()
  }
}
export const giftPageViewIndexProvider = GiftPageViewIndex.provider('giftPageViewIndexProvider')

/** The tab that this page belongs to. */
export class GiftPanelSelectedState extends StateObject<number> {
  build(): number {
    const page = this.watch(giftPageViewIndexProvider())
    this.watch(giftListProvider())
    return giftListProvider().findIndexFormTabs(page)
  }

  get tab(): TabGiftModel | undefined {
    return tabGiftListProvider().value?.[this.state]
  }
}
export const giftPanelSelectedStateProvider = GiftPanelSelectedState.provider('giftPanelSelectedStateProvider')
