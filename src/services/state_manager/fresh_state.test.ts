// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { MINUTE } from '#/utils/time'
import { wait } from '#/utils/wait'
import { FreshList, FreshState } from './fresh_state'
import { lifecycleStateProvider } from './phone/lifecycle_state'

afterEach(() => {
  vi.useRealTimers()
  StateObject.reset()
})

test('a fresh state is loaded again when the user returns to the application', async () => {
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

  vi.spyOn(document, 'hasFocus').mockReturnValue(false) // the user is in another window
  dispatchEvent(new Event('blur'))
  expect(await object.fetchLatest()).toBe(3)
  dispatchEvent(new Event('focus'))
  await vi.waitFor(() => expect(object.value).toBe(4))

  // Coming from another tab, the page is visible before it has the focus.
  dispatchEvent(new Event('blur'))
  for (const isHidden of [true, false]) {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await vi.waitFor(() => expect(object.value).toBe(5))
  dispatchEvent(new Event('focus'))
  await wait(10)
  expect(load).toHaveBeenCalledTimes(5)
})

test('`refresh` never rejects, but `fetchLatest` does', async () => {
  StateObject.onFailure = () => {}
  const object = new (class extends FreshState<number> {
    load = () => Promise.reject(new Error('no network'))
  })()
  await object.refresh()
  expect(object.state.error).toBeDefined()
  await expect(object.fetchLatest()).rejects.toThrow('no network')
})

test('a fresh list is loaded again only after more than 10 minutes in the background', async () => {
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
