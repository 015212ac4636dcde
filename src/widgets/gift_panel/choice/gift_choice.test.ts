// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { GiftModel, TabGiftModel } from '#/model/gift/gift'
import { RoomMicModel } from '#/model/room/room_mic'
import { RoomApi } from '#/services/api/room_api'
import '#/testing/test_peer'
import { placeholderSeats, roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import {
  giftListProvider,
  giftPageViewIndexProvider,
  giftPanelSelectedStateProvider,
  tabGiftListProvider,
} from './gift_list'
import { selectedGiftTargetProvider } from './gift_receivers'
import { giftSendCountProvider, selectedGiftProvider } from './selected_gift'

/**
 * Only gift 3 has a default number, 99. The others have null, which `GiftSendCount` turns into 1,
 * so a count of 99 shows that gift 3 set it. `more` is spread last and can override any of these
 * fields.
 */
const gift = (id: number, more = {}) =>
  GiftModel.dressUp.copyWith({ id, name: `${id}`, defaultGiftNum: id === 3 ? 99 : null, ...more })
const gifts = (...ids: number[]) => ids.map((id) => gift(id))
/**
 * The default title is the same for each tab, so the tabs differ by `tabId` alone unless a test
 * passes another title.
 */
const tab = (tabId: number, giftInfoDTOS: GiftModel[], title = 'A') =>
  new TabGiftModel({ tabId, tab: title, giftInfoDTOS })
const range = (length: number, first = 0) => Array.from({ length }, (_, i) => first + i)

function show(...tabs: TabGiftModel[]) {
  for (const provider of [tabGiftListProvider, giftPageViewIndexProvider]) provider().listen()
  tabGiftListProvider().value = tabs
}

test('each tab has its own pages, even if two tabs have the same title', () => {
  // With eight gifts to a page, the tabs take 1, 1, 2 and 3 pages: an empty tab still gets page 0,
  // 9 gifts fill pages 2 and 3, and 17 fill pages 4 to 6.
  show(tab(1, []), tab(2, gifts(...range(8))), tab(3, gifts(...range(9))), tab(4, gifts(...range(17)), 'B'))
  const list = giftListProvider()
  expect(list.state.tabKeepIndex).toEqual([0, 1, 2, 4])
  expect([-1, 0, 1, 2, 3, 4, 6, 7].map((page) => list.findIndexFormTabs(page))).toEqual([-1, 0, 1, 2, 2, 3, 3, -1])
  // Gift 8 is on page 3 and again on page 5, and the last match wins. Gift 17 is in no tab,
  // because the longest range ends at 16.
  expect([8, 16, 17, null].map((id) => list.findTabBarIndexWithGiftId(id))).toEqual([5, 6, -1, -1])
})

test('an empty list of gifts counts as a failed load', async () => {
  vi.spyOn(RoomApi, 'tabGiftList').mockResolvedValueOnce([])
  vi.spyOn(console, 'error').mockReturnValueOnce()
  await expect(tabGiftListProvider().future).rejects.toThrow()
})

test('the gifts stay if a refresh fails', async () => {
  tabGiftListProvider().listen()
  const before = await tabGiftListProvider().future
  expect(before.at(-1)?.isBackpack).toBe(true)
  vi.spyOn(RoomApi, 'tabGiftList').mockResolvedValueOnce([])
  tabGiftListProvider().refresh()
  // The refresh is meant to fail here. Its rejection is swallowed so that the test can go on to
  // check the value.
  await tabGiftListProvider().future.catch(() => {})
  expect(tabGiftListProvider().value).toBe(before)
})

test('each tab keeps its selected gift; once that gift is gone, none is selected', () => {
  // Both owned gifts have id 1 and differ only in `userBackpackId`, so the check below has to look
  // at that field to see which one is selected.
  const owned = (userBackpackId: number) => gift(1, { userBackpackId, amount: 2 })
  show(tab(1, gifts(1, 2, 3)), TabGiftModel.backpack('Backpack', [owned(10), owned(11)]))
  const selected = selectedGiftProvider('500')
  const count = giftSendCountProvider('500')
  for (const state of [selected, count]) state.listen()
  expect([selected.state?.id, count.state]).toEqual([1, 1])

  selected.set(gift(3))
  expect(count.state).toBe(99)
  count.set(7)
  giftPageViewIndexProvider().show('backpack')
  expect([selected.state?.userBackpackId, count.state, giftPanelSelectedStateProvider().state]).toEqual([10, 1, 1])
  giftPageViewIndexProvider().show(0)
  // The tab remembers gift 3 but not the count of 7. `GiftSendCount` knows only the last gift, so
  // coming back from another one restores the default of 99.
  expect([selected.state?.id, count.state]).toEqual([3, 99])

  count.set(7)
  // Gift 3 returns as a new object with another price. It still counts as the same gift, so the
  // selection takes the new price and the typed count of 7 survives.
  tabGiftListProvider().value = [tab(1, [gift(5), gift(3, { price: 20 })])]
  expect([selected.state?.price, count.state]).toEqual([20, 7])
  tabGiftListProvider().value = [tab(1, gifts(5))]
  expect(selected.state).toBeUndefined()
  selected.defaultSelected()
  expect(selected.state?.id).toBe(5)
})

test('the open tab stays open when the server changes the list of tabs', () => {
  // Twelve gifts with the ids 20 to 31 fill two pages, and gift 29 is on the second.
  const lucky = tab(2, gifts(...range(12, 20)))
  show(tab(1, gifts(1, 2)), lucky)
  const selected = selectedGiftProvider('500')
  selected.listen()
  giftPageViewIndexProvider().show(2)
  selected.set(gift(29))
  // The new tabs before it take pages 0 to 2, so the lucky tab starts at page 3 and its second
  // page is 4.
  tabGiftListProvider().value = [tab(7, gifts(70)), tab(1, gifts(...range(9))), lucky]
  expect([selected.state?.id, giftPageViewIndexProvider().state]).toEqual([29, 4])
  // The tab now has a single page. The remembered offset of 1 would point into the next tab, so
  // the index is limited to the tab's last page, 0.
  tabGiftListProvider().value = [tab(2, gifts(29)), tab(1, gifts(1))]
  expect([selected.state?.id, giftPageViewIndexProvider().state]).toEqual([29, 0])
})

test.each([
  ['nobody is on a seat', [new RoomMicModel({ position: 0, isLock: false, isMute: false })], 'all_room'],
  ['the seats are unknown', placeholderSeats, 'all_mic'],
])('the gift panel preselects the receivers if %s', (_, seats, target) => {
  // The seats must be set before the target is first read, because its `build` reads them without
  // watching them.
  roomMicDataListProvider('500').value = seats
  expect(selectedGiftTargetProvider('500').state).toBe(target)
})
