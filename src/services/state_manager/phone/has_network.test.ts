// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { HttpError } from '#/services/http/http_client'
import { AsyncStateObject, MissingDataError, StateObject } from '#/state/state_object'
import { hasNetworkProvider } from './has_network'

afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const refusal = new HttpError('No', { status: 200, headers: new Headers(), body: { code: 1 } })
test.each([
  ['a lost response', new HttpError('connection error'), true, 3],
  ['a response without data', new MissingDataError(), true, 3],
  ['a refusal', refusal, true, 1],
  ['a lost response while there is no network', new HttpError('connection error'), false, 1],
])('a failed load is retried if that may help: %s', async (_, error, isOnline, attempts) => {
  vi.useFakeTimers()
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  vi.spyOn(StateObject, 'onFailure').mockReturnValue()
  hasNetworkProvider()
  await vi.advanceTimersByTimeAsync(0)
  const load = vi
    .fn(async () => 'here')
    .mockRejectedValueOnce(error)
    .mockRejectedValueOnce(error)
  const object = new (class extends AsyncStateObject<string> {
    build = load
  })()
  object.listen()
  await vi.advanceTimersByTimeAsync(60_000)
  expect([load.mock.calls.length, object.value]).toEqual([attempts, attempts === 3 ? 'here' : undefined])
})
