import { afterEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { FreshState } from './fresh_state'
import { hasNetworkProvider } from './phone/has_network'
import { lifecycleStateProvider } from './phone/lifecycle_state'

afterEach(() => StateObject.reset())

test('it loads anew when the user comes back, and after a failure when the network does', async () => {
  StateObject.onFailure = () => {}
  const load = vi.fn(async () => load.mock.calls.length)
  const object = new (class extends FreshState<number> {
    load = load
  })()
  object.listen()
  const network = hasNetworkProvider()
  const comeBack = async () => {
    network.state = false
    network.state = true
    await vi.waitFor(() => expect(object.state.isLoading).toBeFalsy())
    return load.mock.calls.length
  }
  expect(await comeBack()).toBe(1)
  load.mockRejectedValueOnce(new Error('no network'))
  lifecycleStateProvider().state = 'resumed'
  await vi.waitFor(() => expect(object.state.error).toBeDefined())
  expect([await comeBack(), object.value]).toEqual([3, 3])
})
