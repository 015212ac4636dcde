// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { getPrevious14Days } from '#/pages/main/sub_pages/dynamic/mine/dynamic_memories_tab_view'
import { peer } from '#/testing/test_peer'
import { syncServerClock } from '#/utils/server_clock'
import { vomoDynamicMeMemoriesMapProviderProvider } from './vomo_dynamic_me_memories_map_provider'
import { vomoDynamicMeMemoriesProviderProvider } from './vomo_dynamic_me_memories_provider'

test('the last 14 days end today by the server’s clock, and may begin in the month before', () => {
  syncServerClock(`${+new Date(2025, 2, 5, 9, 5, 7)}`)
  const days = getPrevious14Days()
  syncServerClock(null)
  expect([days.length, days[0], days.at(-6), days.at(-5), days.at(-1)]).toEqual([
    14,
    '2025-02-20',
    '2025-02-28',
    '2025-03-01',
    '2025-03-05',
  ])
})

test('all pages of a period are loaded, and their posts are grouped by day in the same order', async () => {
  const moments = Array.from({ length: 250 }, (_, id) => ({
    id,
    uid: 1001,
    createTime: new Date(2025, 2, 1 + Math.floor(id / 100), 12).toISOString(),
  }))
  for (const page of [0, 1, 2])
    peer.script('/invitation/getList', {
      data: { list: moments.slice(page * 100, page * 100 + 100), total: 250 },
      ...(page === 1 && { delay: 50 }),
    })
  const days = await vomoDynamicMeMemoriesProviderProvider(1001, '2025-03-01', '2025-03-31').future
  expect(peer.requests('/invitation/getList')).toHaveLength(3)
  expect([...days].map(([day, { length }]) => [day, length])).toEqual([
    ['2025-03-01', 100],
    ['2025-03-02', 100],
    ['2025-03-03', 50],
  ])
  expect([...days.values()].flat().map(({ id }) => id)).toEqual(moments.map(({ id }) => id))
})

test("a late response for one tab of the map doesn't show its posts on the other tab", async () => {
  const map = vomoDynamicMeMemoriesMapProviderProvider()
  map.listen()
  const area = { centre: { latitude: 24.71, longitude: 46.68 }, zoom: 16, metres: 5000 }
  peer.script('/invitation/getMeOfFriend', { delay: 100 })
  const own = map.refreshData(area, 0)
  await map.refreshData(area, 1)
  await own
  expect(map.value?.length).toBeGreaterThan(0)
  expect(map.value?.some(({ uid }) => uid === 1001)).toBe(false)
  peer.script('/invitation/getMeOfFriend', { code: 1000, message: 'Later' })
  await map.refreshData(area, 0).catch(() => {})
  expect(map.value).toEqual([])
})
