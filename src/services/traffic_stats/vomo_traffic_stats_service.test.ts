import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { envProd } from '#/config/env_prod'
import { files } from '#/platform/files'
import { objectStorage } from '#/platform/object_storage'
import { preferences } from '#/platform/storage'
import { CommonApi } from '#/services/api/common_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { trafficStatsStore } from './traffic_stats_store'
import { vomoTrafficStatsServiceProvider } from './vomo_traffic_stats_service'

const MINUTE = 60_000
let file: string | undefined
let reports: { items: { label: string; uploadBytes: number }[] }[]
let lastReport: string | null
const service = () => vomoTrafficStatsServiceProvider()
const counted = (label: string) => trafficStatsStore.snapshot().items.find((item) => item.label === label)?.uploadBytes

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 0, 10, 8) })
  file = undefined
  reports = []
  lastReport = null
  trafficStatsStore.isEnabled = true
  vi.spyOn(files, 'read').mockImplementation(async () => file)
  vi.spyOn(files, 'write').mockImplementation(async (_, text) => {
    file = text
  })
  vi.spyOn(preferences, 'get').mockImplementation(async () => lastReport)
  vi.spyOn(preferences, 'set').mockImplementation(async (_, value) => {
    lastReport = value
  })
  vi.spyOn(CommonApi, 'getUploadParam').mockResolvedValue({ path: 'p', endpoint: 'e' } as never)
  vi.spyOn(CommonApi, 'uploadLog').mockResolvedValue(true)
  vi.spyOn(objectStorage, 'put').mockImplementation(async (_, __, object) => {
    reports.push(JSON.parse(await object.text()))
  })
})
afterEach(() => {
  StateObject.reset()
  trafficStatsStore.consumeReportedSnapshot(trafficStatsStore.snapshot())
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('counts survive a restart, and are removed after they were reported', async () => {
  service()
  trafficStatsStore.recordUpload(5, 'host', 'a')
  await vi.advanceTimersByTimeAsync(MINUTE / 2)
  trafficStatsStore.consumeReportedSnapshot(trafficStatsStore.snapshot())
  StateObject.reset()

  service()
  trafficStatsStore.recordUpload(2, 'host', 'a')
  expect(await service().reportNow()).toBe(true)
  expect(reports[0]!.items.find(({ label }) => label === 'a')!.uploadBytes).toBe(7)
  expect(counted('a')).toBeUndefined()
  expect(JSON.parse(file!).items.map(({ label }: { label: string }) => label)).toEqual(['traffic_stats_upload\np'])
})

test('if a report fails, its counts are part of the next one', async () => {
  vi.mocked(CommonApi.uploadLog).mockResolvedValueOnce(false)
  trafficStatsStore.recordUpload(5, 'host', 'a')
  await service().reportNow()
  expect([counted('a'), lastReport]).toEqual([5, null])
  vi.mocked(objectStorage.put).mockRejectedValueOnce(new Error('lost'))
  await expect(service().reportNow()).rejects.toThrow('lost')
  await service().reportNow()
  expect(counted('a')).toBeUndefined()
})

test('there are at most three reports a day, and the main page starts one only after half an hour', async () => {
  await service().reportAfterEnterMainPage()
  await vi.advanceTimersByTimeAsync(29 * MINUTE)
  await service().reportAfterEnterMainPage()
  expect(reports).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(10 * 60 * MINUTE)
  expect(reports).toHaveLength(3)
  await vi.advanceTimersByTimeAsync(6 * 60 * MINUTE)
  expect(reports.length).toBeGreaterThan(3)
})

test('if a report is already running, another one follows it', async () => {
  const running = service().reportNow()
  expect(await service().reportNow()).toBe(false)
  expect(await running).toBe(true)
  await vi.waitFor(() => expect(reports).toHaveLength(2))
})

test('a damaged file with saved counts is ignored', async () => {
  file = '{"items":'
  trafficStatsStore.recordUpload(5, 'host', 'a')
  expect(await service().reportNow()).toBe(true)
})

test('if the disk is full, the counts are saved once it has space again', async () => {
  service()
  vi.mocked(files.write).mockRejectedValueOnce(new Error('no space left'))
  trafficStatsStore.recordUpload(5, 'host', 'a')
  await vi.advanceTimersByTimeAsync(MINUTE / 2)
  expect(file).toBeUndefined()
  await vi.advanceTimersByTimeAsync(MINUTE / 2)
  expect(file).toContain('"a"')
})

test('reports don’t reveal which part of a map was shown, nor contain the counts of another user', async () => {
  let tell = (_: unknown) => {}
  vi.stubGlobal('PerformanceObserver', function (this: object, hear: typeof tell) {
    tell = hear
    return { observe() {}, disconnect() {} }
  })
  await authenticationUIDProvider().set(1)
  service()
  const tile = envProd.mapTiles.replace('{z}', '16').replace('{x}', '41265').replace('{y}', '28121')
  const names = [tile, 'https://a.test/a.webp']
  tell({ getEntries: () => names.map((name) => ({ name, initiatorType: 'img', transferSize: 5 })) })
  expect(trafficStatsStore.snapshot().items.map(({ label }) => label)).toEqual([envProd.mapTiles, names[1]])
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(file).toContain('a.webp')
  await authenticationUIDProvider().set(2)
  await vi.advanceTimersByTimeAsync(0)
  expect([trafficStatsStore.snapshot().items, JSON.parse(file!).items]).toEqual([[], []])
  vi.unstubAllGlobals()
})

test('nothing is saved or reported while counting is disabled', async () => {
  service()
  trafficStatsStore.isEnabled = false
  expect(await service().reportNow()).toBe(false)
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(file).toBeUndefined()
})
