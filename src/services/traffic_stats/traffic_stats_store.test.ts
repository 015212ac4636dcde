/*
 * Checks the arithmetic of the traffic counters on a new store for each test. Calls to the record
 * methods build up entries keyed by bucket, host and label, and the expectations read them back
 * through a snapshot. The later tests take such a snapshot further, by subtracting it after a
 * report or adding it to another store.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { HttpRequest } from '#/services/http/http_client'
import { TrafficStatsStore } from './traffic_stats_store'

const request = {
  method: 'POST',
  path: '/api/gift?key=secret',
  baseUrl: 'https://api.test:8443/tesk',
  query: {},
  body: { name: 'é' },
  headers: { a: 'bc' },
} as unknown as HttpRequest
const answer = (body: unknown, headers = {}) => ({ status: 200, headers: new Headers(headers), body })

let store: TrafficStatsStore
const only = () => store.snapshot().items[0]!
beforeEach(() => {
  store = new TrafficStatsStore()
})

test('requests are counted by path, and their retries and rapid repeats also separately', () => {
  vi.useFakeTimers()
  store.recordHttpRequest(request)
  // A retry isn't also a rapid repeat, but it does renew the time from which the next gap is
  // measured.
  store.recordHttpRequest({ ...request, isRetry: true })
  vi.advanceTimersByTime(3000)
  store.recordHttpRequest(request)
  // 6 seconds after the previous request is beyond the limit of 5, so only the one after 3 seconds
  // is a rapid repeat.
  vi.advanceTimersByTime(6000)
  store.recordHttpRequest(request)
  vi.useRealTimers()
  // URL, then header names and values (a and bc make 3), then the body. The two characters e2
  // stand in for é, which takes two bytes in UTF-8.
  const bytes = 'https://api.test:8443/tesk/api/gift?key=secret'.length + 3 + '{"name":"e2"}'.length
  expect(only()).toMatchObject({
    bucket: 'api',
    host: 'api.test',
    label: 'POST /api/gift',
    accuracy: 'estimated',
    requestCount: 4,
    retryCount: 1,
    rapidRepeatCount: 1,
    uploadBytes: 4 * bytes,
  })
})

// The numbers follow the order of the array in the test. In the first row, data holds 1 + 2 fields
// in 2 objects, the 5 counts as neither, and the 2 top-level fields make 5 in all. In the second,
// data isn't a list itself, so the last two stay 0.
test.each([
  [{ code: 200, data: [{ a: 1 }, { b: 2, c: 3 }, 5] }, [5, 2, 3, 3, 2]],
  [{ code: 200, data: { list: [{ a: 1, b: 2 }, { a: 3 }], total: 2 } }, [7, 2, 5, 0, 0]],
  [[{ a: 1 }], [1, 0, 0, 0, 0]],
  ['text', [0, 0, 0, 0, 0]],
])('the fields of %j are counted', (body, counts) => {
  store.recordHttpResponse(request, answer(body), true)
  const { responseFieldCount, topLevelFieldCount, dataInnerFieldCount, arrayElementFieldCount, arrayElementCount } =
    only()
  expect([
    responseFieldCount,
    topLevelFieldCount,
    dataInnerFieldCount,
    arrayElementFieldCount,
    arrayElementCount,
  ]).toEqual(counts)
})

// A header that isn't a plain number is ignored, and the body's JSON is measured instead:
// {"code":1} has 10 bytes.
test.each([
  ['1234', 1234],
  ['0', 0],
  ['many', 10],
])('a response whose content-length is "%s" counts as %d bytes', (length, bytes) => {
  store.recordHttpResponse(request, answer({ code: 1 }, { 'content-length': length }), false)
  expect(only()).toMatchObject({ downloadBytes: bytes, failureCount: 1 })
})

test('after a voice connection has restarted, only the growth of its new totals is counted', () => {
  // Downloads add 1000, 500, 0 and 50. The drop to 200 adds nothing and becomes the new base.
  for (const [received, sent] of [
    [1000, 500],
    [1500, 700],
    [200, 100],
    [250, 100],
  ] as const)
    store.recordRtcStats('', received, sent)
  expect(only()).toMatchObject({ label: 'global-room', downloadBytes: 1550, uploadBytes: 700, requestCount: 4 })
})

test('reported counts are removed, and later ones stay', () => {
  store.recordDownload('image', 300, 'https://files.test/a.webp', 'cold')
  store.recordCacheHit('resource', 'disk', 'b')
  const snapshot = store.snapshot()
  expect(snapshot.totals).toMatchObject({ totalBytes: 300, cacheHitCount: 1, byBucket: { image: { totalBytes: 300 } } })
  store.recordDownload('image', 20, 'https://files.test/a.webp')
  // The image entry goes from 320 bytes to 20. The cache hit falls to zero in every counter, so
  // its entry is deleted.
  store.consumeReportedSnapshot(snapshot)
  expect(store.snapshot().items).toMatchObject([{ host: 'files.test', downloadBytes: 20, requestCount: 1 }])
})

test('the counts of an earlier run are added', () => {
  store.recordUpload(7, 'storage', 'log')
  const stored = JSON.parse(JSON.stringify(store.snapshot()))
  const next = new TrafficStatsStore()
  // Recorded before restoring, to show that saved counts are added to the present ones: 1 + 7
  // bytes.
  next.recordUpload(1, 'storage', 'log')
  next.restore(stored)
  expect(next.snapshot().items).toMatchObject([{ uploadBytes: 8, requestCount: 2 }])
})

test('nothing is counted while counting is disabled', () => {
  store.isEnabled = false
  store.recordHttpRequest(request)
  store.recordRtcStats('500', 1, 1)
  store.recordUpload(1, '', '')
  expect(store.snapshot().items).toEqual([])
  expect(store.isDirty).toBe(false)
})
