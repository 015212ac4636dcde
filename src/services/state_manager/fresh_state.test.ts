import { afterEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { FreshState } from './fresh_state'
import { lifecycleStateProvider } from './phone/lifecycle_state'

afterEach(() => StateObject.reset())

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
