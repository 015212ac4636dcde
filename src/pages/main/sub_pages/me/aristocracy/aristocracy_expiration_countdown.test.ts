import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { StateObject } from '#/state/state_object'
import { aristocracyExpirationCountdownProvider } from './aristocracy_expiration_countdown'

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

test.each([
  { remainTime: 0, days: 0, texts: ['', ''] },
  { remainTime: 2, days: 0, texts: ['00:00:02', '00:00:01', '00:00:00', '', ''] },
  { remainTime: 90061, days: 1, texts: ['01:01:01', '01:01:00'] },
])('the countdown to second $remainTime changes every second', ({ remainTime, days, texts }) => {
  const countdown = aristocracyExpirationCountdownProvider(remainTime)
  countdown.listen()
  expect(countdown.days).toBe(days)
  for (const text of texts) {
    expect(countdown.state).toBe(text)
    vi.advanceTimersByTime(1000)
  }
})

test('a rebuilt countdown follows the clock, and its timer stops when nobody listens', () => {
  const countdown = aristocracyExpirationCountdownProvider(100)
  const close = countdown.listen()
  vi.setSystemTime(40_000)
  aristocracyExpirationCountdownProvider.invalidate()
  expect(countdown.state).toBe('00:01:00')
  vi.advanceTimersByTime(1000)
  expect(countdown.state).toBe('00:00:59')
  close()
  vi.runAllTimers()
  expect(vi.getTimerCount()).toBe(0)
})
