import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { delayIdleWork, importWhenIdle, wait, whenIdle } from './wait'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ['arrives', 100, 100],
  ['fails', 100, 100],
  ['takes too long', 60_000, 3000],
])('work that isn’t urgent waits at most 3 seconds for a response; this one %s', async (how, time, latest) => {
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

test('work that isn’t urgent also waits for the request that follows a response', async () => {
  let isIdle = false
  void whenIdle().then(() => (isIdle = true))
  const ask = () => delayIdleWork(wait(100))
  void ask().then(ask)
  await vi.advanceTimersByTimeAsync(180)
  expect(isIdle).toBe(false)
  await vi.advanceTimersByTimeAsync(120)
  expect(isIdle).toBe(true)
})

test('code that isn’t urgent is loaded one file after the other, even if one fails to load', async () => {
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
