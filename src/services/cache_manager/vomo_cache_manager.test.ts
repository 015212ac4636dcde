import 'fake-indexeddb/auto'
import { expect, test, vi } from 'vitest'
import { VomoCacheManager } from './vomo_cache_manager'

test('on a full disk the files used last take the place of others', async () => {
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
