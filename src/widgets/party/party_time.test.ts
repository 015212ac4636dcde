import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { partyTime } from './party_time'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 31, 20, 0) }))
afterEach(() => void vi.useRealTimers())

test.each([
  [[31, 20, 29], 90, 'Start in 29 minutes'],
  [[31, 19, 50], 90, 'Start in 0 minutes'],
  [[31, 20, 31], 60, 'Today,20:31-21:31'],
  [[32, 23, 0], 120, 'Tomorrow,23:00-01:00(Next day)'],
  [[33, 12, 0], 60, 'the day after tomorrow'],
  [[34, 9, 5], 60, 'Overmorrow,09:05-10:05'],
])('on 31 January at 20:00, a party at %j for %d minutes reads "%s"', ([day, hour, minute], duration, text) => {
  const beginsAt = +new Date(2027, 0, day, hour, minute)
  expect(partyTime({ beginsAt, endsAt: beginsAt + duration * 60_000 }).replace(/[\u2066\u2069]/g, '')).toBe(text)
})
