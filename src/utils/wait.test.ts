import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { delayIdleWork, importWhenIdle, whenIdle } from './wait'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ['comes', 100, 100],
  ['fails', 100, 100],
  ['stays away', 60_000, 3000],
])('what is not urgent waits for an answer that %s', async (how, time, latest) => {
  let isIdle = false
  void whenIdle().then(() => (isIdle = true))
  const answer = new Promise((resolve, reject) => setTimeout(how === 'fails' ? reject : resolve, time))
  delayIdleWork(answer).catch(() => {})
  await vi.advanceTimersByTimeAsync(latest - 10)
  expect(isIdle).toBe(false)
  await vi.advanceTimersByTimeAsync(120)
  expect(isIdle).toBe(true)
  await vi.runAllTimersAsync()
})

test('code that is not urgent is fetched one file after the other, also when one gets lost', async () => {
  const fetched: string[] = []
  const fetch = (name: string) => () => {
    fetched.push(name)
    return new Promise<void>((resolve, reject) => setTimeout(name === 'lost' ? reject : resolve, 1000))
  }
  importWhenIdle(fetch('lost')).catch(() => {})
  void importWhenIdle(fetch('second'))
  await vi.advanceTimersByTimeAsync(900)
  expect(fetched).toEqual(['lost'])
  await vi.advanceTimersByTimeAsync(1000)
  expect(fetched).toContain('second')
})
