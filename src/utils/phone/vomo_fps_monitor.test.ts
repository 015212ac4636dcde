// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VomoFpsMonitor } from './vomo_fps_monitor'

let frame: ((now: number) => void) | undefined
let now = 0
/** Simulates frames with `gap` milliseconds between them. */
const draw = (count: number, gap: number) => {
  for (let i = 0; i < count; i++) frame?.((now += gap))
}
const leave = () => document.dispatchEvent(new Event('visibilitychange'))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('requestAnimationFrame', (call: typeof frame) => {
    frame = call
    return 1
  })
  vi.stubGlobal('cancelAnimationFrame', () => {
    frame = undefined
  })
})
afterEach(() => {
  leave()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('the rate is the average of all measured frames, and time in the background doesn’t count', () => {
  expect(VomoFpsMonitor.uiFps).toBe(60)
  draw(31, 16.7)
  draw(30, 33.3)
  expect(VomoFpsMonitor.uiFps).toBe(40)
  vi.advanceTimersByTime(20_000)
  expect(VomoFpsMonitor.uiFps).toBe(40)
  leave()
  draw(1, 5000)
  expect(VomoFpsMonitor.uiFps).toBe(40)
})

test('frames are measured only if the rate is read, and then for one second in ten', () => {
  draw(70, 16.7)
  expect(frame).toBeUndefined()
  void VomoFpsMonitor.uiFps
  draw(70, 16.7)
  frame = undefined
  void VomoFpsMonitor.uiFps
  expect(frame).toBeUndefined()
  vi.advanceTimersByTime(20_000)
  void VomoFpsMonitor.uiFps
  expect(frame).toBeDefined()
})
