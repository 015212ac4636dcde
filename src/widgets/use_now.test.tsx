// @vitest-environment jsdom
import { act, createElement } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { formatTimeago } from '#/extension/ex_date'
import { useNow } from './use_now'

// Gives back the real clock, so that the fake one doesn't leak into a later test.
afterEach(() => void vi.useRealTimers())

test('a relative time stays up to date, also after the device has slept, and renders only when its text changes', () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 31, 12, 0) })
  // React expects this flag in a test environment. Without it, `act` logs a warning.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  const sent = Date.now()
  const texts: string[] = []
  const Sent = () => {
    const text = useNow(() => formatTimeago(sent))
    texts.push(text)
    return text
  }
  const root = createRoot(document.createElement('div'))
  act(() => root.render(createElement(Sent)))
  // The clock has counted several periods of ten seconds by now, but the text is still the same
  // after 59 seconds, so no second render is recorded.
  act(() => void vi.advanceTimersByTime(59_000))
  expect(texts).toEqual(['just now'])
  act(() => void vi.advanceTimersByTime(2000))
  // `setSystemTime` moves the time without running the timers that are due. The check in the next
  // second has to notice the jump of two hours.
  vi.setSystemTime(new Date(2027, 0, 31, 14, 0)) // the device sleeps, so no timer runs
  act(() => void vi.advanceTimersByTime(1000))
  expect(texts).toEqual(['just now', '1 minute ago', '2 hours ago'])
  act(() => root.unmount())
})
