import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VomoFpsMonitor } from './vomo_fps_monitor'

let frame: ((now: number) => void) | undefined
let now = 0
/** Draws frames, each after so many milliseconds. */
const draw = (count: number, gap: number) => {
  for (let i = 0; i < count; i++) frame?.((now += gap))
}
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
  VomoFpsMonitor.stop()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('half of the frames at half the speed make forty a second, and time away from the screen counts nothing', () => {
  expect(VomoFpsMonitor.uiFps).toBe(60)
  VomoFpsMonitor.start()
  VomoFpsMonitor.start()
  draw(31, 16.7)
  draw(30, 33.3)
  expect(VomoFpsMonitor.uiFps).toBe(40)
  VomoFpsMonitor.stop()
  draw(1, 5000)
  VomoFpsMonitor.start()
  draw(1, 5000)
  expect(VomoFpsMonitor.uiFps).toBe(40)
})

test('it measures again after a pause', () => {
  VomoFpsMonitor.start()
  draw(61, 16.7)
  frame = undefined
  vi.advanceTimersByTime(9000)
  expect(frame).toBeDefined()
})
