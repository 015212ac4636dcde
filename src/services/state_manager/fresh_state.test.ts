import { afterEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { MINUTE } from '#/utils/time'
import { FreshList, FreshState } from './fresh_state'
import { lifecycleStateProvider } from './phone/lifecycle_state'

afterEach(() => {
  vi.useRealTimers()
  StateObject.reset()
})

test('it loads anew when the user comes back', async () => {
  StateObject.onFailure = () => {}
  const load = vi.fn(async () => load.mock.calls.length)
  const object = new (class extends FreshState<number> {
    load = load
  })()
  object.listen()
  await vi.waitFor(() => expect(object.value).toBe(1))
  lifecycleStateProvider().state = 'inactive'
  lifecycleStateProvider().state = 'resumed'
  await vi.waitFor(() => expect(object.value).toBe(2))
})

test('a refresh never fails, but the request for the latest value does', async () => {
  StateObject.onFailure = () => {}
  const object = new (class extends FreshState<number> {
    load = () => Promise.reject(new Error('no network'))
  })()
  await object.refresh()
  expect(object.state.error).toBeDefined()
  await expect(object.fetchLatest()).rejects.toThrow('no network')
})

test('a list does so when he was away for long', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const load = vi.fn(async () => [load.mock.calls.length])
  const list = new (class extends FreshList<number> {
    idOf = (item: number) => item
    load = load
  })()
  list.listen()
  for (const [minutes, loads] of [
    [9, 1],
    [11, 2],
  ] as const) {
    lifecycleStateProvider().state = 'paused'
    vi.setSystemTime(Date.now() + minutes * MINUTE)
    lifecycleStateProvider().state = 'resumed'
    await vi.waitFor(() => expect(list.items).toEqual([loads]))
  }
})
