import { BACKPACK, GiftPanelWrapper, type TabGiftModel } from '#/model/gift/gift'
import { RoomApi } from '#/services/api/room_api'
import { AsyncStateObject, MissingDataError, StateObject } from '#/state/state_object'

type Tabs = readonly TabGiftModel[]

/** Gifts in the tabs of the gift panel: first those that the user can buy, then those in the user's backpack. */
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

/** The gifts of `TabGiftList`, split into the pages of the gift panel. Empty until they have loaded. */
export class GiftList extends StateObject<GiftPanelWrapper> {
  build(): GiftPanelWrapper {
    return GiftPanelWrapper.of(this.watch(tabGiftListProvider()).value ?? [])
  }

  /** Returns the index of the tab that a page belongs to, or -1 if there is no such page. */
  findIndexFormTabs(page: number): number {
    const { giftList, tabKeepIndex } = this.state
    return page < giftList.length ? tabKeepIndex.findLastIndex((first) => first <= page) : -1
  }

  /** Returns the index of the last page with this gift, or -1 if there is none. */
  findTabBarIndexWithGiftId(giftId: number | null | undefined): number {
    return this.state.giftList.findLastIndex(({ giftInfoDTOS }) => giftInfoDTOS?.some(({ id }) => id === giftId))
  }
}
export const giftListProvider = GiftList.provider('giftListProvider')

/**
 * Index of the page that the gift panel shows. It is kept while the user is in the room. If the server changes the list
 * of tabs, the index changes so that the same tab stays open.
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

  /** Shows a page, or the first page of the backpack. The backpack may still be loading. */
  show(page: number | 'backpack'): void {
    const { giftList } = giftListProvider().state
    this.#tabId = page === 'backpack' ? BACKPACK : giftList[page]?.tabId
    this.#pageOfTab = page === 'backpack' ? 0 : page - giftList.findIndex(({ tabId }) => tabId === this.#tabId)
    this.invalidate()
  }
}
export const giftPageViewIndexProvider = GiftPageViewIndex.provider('giftPageViewIndexProvider')

/** Index of the tab that the shown page belongs to, or -1 until the gifts have loaded. */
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
