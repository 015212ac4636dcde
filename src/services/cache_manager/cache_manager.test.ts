import { afterEach, expect, test, vi } from 'vitest'
import { VomoBytesPool } from './vomo_bytes_pool'
import { VomoCacheManager, validity } from './vomo_cache_manager'
import { VomoResLoader } from './vomo_res_loader'

const day = 86_400
test.each([
  [null, 7 * day],
  ['public, max-age=3600', 3600],
  ['no-cache', 0],
  ['No-Cache, max-age=60', 60],
  ['max-age=soon', 7 * day],
  ['max-age=0', 7 * day],
])('with "cache-control: %s", a file is valid for %d seconds', (header, seconds) => {
  expect(validity(header)).toBe(seconds * 1000)
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('a slow download may take any time, but is aborted after 20 seconds without data', async () => {
  vi.useFakeTimers()
  let network!: ReadableStreamDefaultController
  const body = () => new ReadableStream({ start: (controller) => void (network = controller) })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { signal } = {}) => {
    signal!.addEventListener('abort', () => network.error(signal!.reason))
    return new Response(body())
  })
  const slow = VomoCacheManager.download('http://files.test/slow')
  for (const part of 'slow') {
    await vi.advanceTimersByTimeAsync(19_000)
    network.enqueue(new TextEncoder().encode(part))
  }
  await vi.advanceTimersByTimeAsync(0)
  network.close()
  expect(await (await slow).text()).toBe('slow')

  const stuck = expect(VomoCacheManager.download('http://files.test/stuck')).rejects.toThrow('No more data')
  await vi.advanceTimersByTimeAsync(20_000)
  await stuck
})

test('a broken video is downloaded again only once, however often it is played', async () => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('broken'))
  const url = 'http://files.test/broken.mp4'
  const playAgain = async () => VomoResLoader.reload(url, (await VomoResLoader.load(url))!)
  expect(await playAgain()).toBeInstanceOf(Blob)
  expect([await playAgain(), await playAgain()]).toEqual([undefined, undefined])
})

const megabytes = (size: number) => new Blob([new Uint8Array(size * 1024 * 1024)])
const kept = (pool: VomoBytesPool, ...keys: string[]) => keys.filter((key) => pool.get(key))

test('the pool keeps the most recently used files, within its limits', () => {
  vi.useFakeTimers()
  const pool = new VomoBytesPool()
  pool.put('old', megabytes(1))
  pool.put('large', megabytes(30))
  pool.put('larger', megabytes(25))
  expect(kept(pool, 'old', 'large', 'larger')).toEqual(['large', 'larger'])

  vi.advanceTimersByTime(7 * 60_000)
  pool.put('large', pool.get('large')!)
  vi.advanceTimersByTime(60_000)
  for (let i = 0; i < 69; i++) pool.put(`${i}`, megabytes(0))
  expect(kept(pool, 'larger', 'large', '0')).toEqual(['large', '0'])
  pool.put('one more', megabytes(0))
  expect(kept(pool, 'large', '0')).toEqual(['0'])
})
