import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import arabic from '#/translations/ar.json'
import { HOUR } from '#/utils/time'
import { tr, translation } from '#/utils/translate'
import { formatExpired, formatString, formatTimeago, formatTimeString, formatUTC3String } from './ex_date'
import {
  formatClock,
  formatDuration,
  formatDurationFromSeconds,
  formatNumberToThousands,
  formatRank,
  formatUSDString,
  toAbbreviationString,
} from './ex_int'

const now = Date.UTC(2024, 4, 1, 10, 20, 30)
beforeEach(() => void vi.useFakeTimers({ now }))
afterEach(() => void vi.useRealTimers())

const cases: [string, (given: any) => string, [unknown, string][]][] = [
  [
    'formatNumberToThousands',
    formatNumberToThousands,
    [
      [0, '0'],
      [999, '999'],
      [1234567, '1,234,567'],
      [-5000, '-5000'],
      [1234.5, '1,234.50'],
      [2.999, '2.99'],
      [4.35, '4.35'],
      [0.29, '0.29'],
      [0.001, '0'],
    ],
  ],
  [
    'formatRank',
    formatRank,
    [
      [999, '999'],
      [1000, '1K'],
      [1500, '1.5K'],
      [1234, '1.23K'],
      [999_999, '999.99K'],
      [2_000_000, '2M'],
      [3_210_000_000, '3.21B'],
    ],
  ],
  [
    'toAbbreviationString',
    toAbbreviationString,
    [
      [-5000, '-5000'],
      [1000, '1.0K'],
      [1250, '1.2K'],
      [999_999, '999.9K'],
      [1_500_000, '1.5M'],
    ],
  ],
  ['formatUSDString', formatUSDString, [[1234, '12.34']]],
  [
    'formatDurationFromSeconds',
    formatDurationFromSeconds,
    [
      [65, '01:05'],
      [3725, '1:02:05'],
      [90_000, '25:00:00'],
    ],
  ],
  [
    'formatClock',
    formatClock,
    [
      [9, '00:00:09'],
      [93_784, '26:03:04'],
    ],
  ],
  [
    'formatDuration',
    formatDuration,
    [
      [-1, '00:00'],
      [59_000, '00:59'],
      [90_061_000, '01:01:01'],
    ],
  ],
  [
    'formatExpired',
    formatExpired,
    [
      [-1, 'Perpetually valid'],
      [now - HOUR, '<1 Hours'],
      [now + 0.5 * HOUR, '<1 Hours'],
      [now + 1.5 * HOUR, '1 Hours'],
      [now + 24 * HOUR, '24 Hours'],
      [now + 25 * HOUR, '1 Days'],
      [now + 7 * 24 * HOUR - 1, '7 Days'],
    ],
  ],
  [
    'formatTimeago',
    formatTimeago,
    [
      [now + HOUR, 'just now'],
      [now - 59_999, 'just now'],
      [now / 1000 - 60, '1 minute ago'],
      [now - HOUR + 1, '59 minute ago'],
      [now - HOUR, '1 hours ago'],
      [now - 3 * HOUR + 1, '2 hours ago'],
      [now - 3 * HOUR, formatString(now - 3 * HOUR, 'HH:mm')],
      [now - 24 * HOUR, 'yesterday'],
      [now - 48 * HOUR, '4-29'],
      [Date.UTC(2023, 10, 5, 12), '2023-11-5'],
    ],
  ],
  [
    'formatTimeString',
    formatTimeString,
    [
      ['never', ''],
      ['2024-05-01T13:20:30', '2024-05-01 13:20'],
    ],
  ],
  ['formatUTC3String', formatUTC3String, [[new Date(now), '2024.05.01 13:20:30 (UTC+3)']]],
]
test.each(cases.flatMap(([name, format, pairs]) => pairs.map((pair) => [name, ...pair, format] as const)))(
  '%s(%s) returns "%s"',
  (_, given, text, format) => expect(format(given)).toBe(text),
)

test('a time in seconds has the same result as in milliseconds', () => {
  expect(formatString(now / 1000)).toBe(formatString(now))
  expect(formatString(now)).toMatch(/^2024\.0[45]\.\d\d \d\d:\d\d:30$/)
})

test('Arabic texts have separate plural forms for 1, 2, a few and many', () => {
  translation.state = { language: 'ar', texts: arabic }
  expect([1, 2, 3, 11, 100].map((days) => tr('{} Days', days))).toEqual([
    'يوم واحد',
    'يومان',
    '3 أيام',
    '11 يومًا',
    '100 يوم',
  ])
  const offer = ['2K', 'VIP', 7] as const
  expect(tr('You will spend {} gold coins to activate {} for {} days.', ...offer)).toMatch(/2K.*VIP.*7 أيام/)
  translation.state = { language: 'en', texts: {} }
})
