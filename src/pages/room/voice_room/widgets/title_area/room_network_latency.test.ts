import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Env, envProvider } from '#/config/env'
import { StateObject } from '#/state/state_object'
import { roomNetworkLatencyProvider } from './room_network_latency'

beforeEach(() => {
  vi.useFakeTimers()
  envProvider.override(
    class extends Env {
      override build() {
        return { ...super.build(), apiBaseUrl: 'https://vomo.test/tesk' }
      }
    },
  )
})
afterEach(() => {
  StateObject.reset()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const lost = Number.NaN
test.each([
  ['the latency is shown in units of 10 ms', [234], [23]],
  ['the latency is at least 1 and at most 999', [4, 30_000], [1, 999]],
  [
    'the latency is the average of the last five requests',
    [9000, 100, 100, 100, 100, 700],
    [900, 455, 307, 233, 188, 22],
  ],
  ['the latency is null after three failures in a row', [50, lost, lost, lost, 70], [5, 5, 5, null, 6]],
])('%s', async (_, times, shown) => {
  const left = [...times]
  const ping = vi.fn(async () => {
    const time = left.shift()!
    if (time !== time) throw new Error('lost')
    await new Promise((resolve) => setTimeout(resolve, time))
  })
  vi.stubGlobal('fetch', ping)
  const latency = roomNetworkLatencyProvider('502')
  const close = latency.listen()
  const seen: unknown[] = []
  for (const time of times) {
    await vi.advanceTimersByTimeAsync(time || 0)
    seen.push(latency.state)
    await vi.advanceTimersByTimeAsync(10_000)
  }
  expect(seen).toEqual(shown)
  close()
})
