import 'fake-indexeddb/auto'
import { expect, test, vi } from 'vitest'
import { VomoCacheManager } from './vomo_cache_manager'

test('if the disk is full, the least recently used files are deleted to store new ones', async () => {
  const { put, delete: drop } = IDBObjectStore.prototype
  const disk = new Set<unknown>()
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, value, key) {
    if (value instanceof Blob && disk.add(key).size > 4 && disk.delete(key))
      throw new DOMException('The disk is full', 'QuotaExceededError')
    return put.call(this, value, key)
  })
  vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementation(function (this: IDBObjectStore, key) {
    disk.delete(key)
    return drop.call(this, key)
  })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('film'))
  vi.useFakeTimers({ toFake: ['Date'] })
  const names = ['1', '2', '3', '4', '5']
  for (const name of names) {
    vi.advanceTimersByTime(1000)
    await VomoCacheManager.download(name)
  }
  const kept = await Promise.all(names.map((name) => VomoCacheManager.find(name)))
  expect(kept.map(Boolean)).toEqual([false, false, true, true, true])
})

test.each([
  ['says', { 'content-length': `${2 ** 30}` }, 2],
  ['hides', {}, 10],
])('the download of a file that is too large is aborted if its header %s the size', async (way, headers, parts) => {
  const part = new Uint8Array(2 ** 24)
  const pull = vi.fn((stream: ReadableStreamDefaultController) => stream.enqueue(part))
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(new ReadableStream({ pull }), { headers }))
  await expect(VomoCacheManager.download(`huge ${way}`)).rejects.toThrow('too large')
  expect(pull.mock.calls.length).toBeLessThanOrEqual(parts)
})
