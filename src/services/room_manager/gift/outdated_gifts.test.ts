// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { type AppLifecycleState, lifecycle } from '#/platform/lifecycle'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { StateObject } from '#/state/state_object'
import { syncServerClock } from '#/utils/server_clock'
import { outdatedGiftsProvider } from './outdated_gifts'

const START = 1_700_000_000_000
let enter: (...states: AppLifecycleState[]) => void

beforeEach(() => {
  vi.useFakeTimers({ now: START })
  vi.spyOn(lifecycle, 'listen').mockImplementation((hear) => {
    enter = (...states) => states.forEach(hear)
    return () => {}
  })
  deviceDataProvider().enableHistoryGiftAnimationAfterScreenOff = true
  outdatedGiftsProvider('502').listen()
})
afterEach(() => {
  syncServerClock(null)
  StateObject.reset()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const ignores = (msgId = '', timestamp = Date.now()) =>
  outdatedGiftsProvider('502').shouldIgnore(new LongLinkMsg({ event: '', payload: null, toType: '', msgId, timestamp }))

test('a gift that is pushed again within 15 seconds is ignored', () => {
  expect([ignores('a'), ignores(), ignores()]).toEqual([false, false, false])
  vi.advanceTimersByTime(10_000)
  expect(ignores('a')).toBe(true)
  vi.advanceTimersByTime(5001)
  expect(ignores('a')).toBe(false)
})

test('only the latest 300 gifts are remembered', () => {
  for (let id = 0; id <= 300; id++) ignores(`${id}`)
  expect([ignores('1'), ignores('0')]).toEqual([true, false])
})

test.each([
  ['right', 0],
  ['an hour fast', 3_600_000],
])('gifts from while the screen was off are ignored until 15 seconds after the return (clock: %s)', (_, ahead) => {
  syncServerClock(`${START - ahead}`)
  enter('inactive', 'hidden', 'paused')
  expect(ignores('a')).toBe(true)
  vi.advanceTimersByTime(60_000)
  enter('hidden', 'inactive', 'resumed')
  const [left, back] = [START - ahead, START - ahead + 60_000]
  expect([left - 1, left, left / 1000, back, back + 1, 0].map((sentAt) => ignores('', sentAt))).toEqual([
    false,
    true,
    true,
    true,
    false,
    false,
  ])
  vi.advanceTimersByTime(15_000)
  expect(ignores('', left)).toBe(true)
  vi.advanceTimersByTime(1)
  expect(ignores('', left)).toBe(false)
})

test('no gift is ignored if the server has switched this off', () => {
  deviceDataProvider().enableHistoryGiftAnimationAfterScreenOff = false
  enter('inactive', 'hidden')
  expect([ignores('a'), ignores('a')]).toEqual([false, false])
})
