import { expect, test } from 'vitest'
import { choose, type DateParts, partsOf } from './date_parts'

const parts = (text: string) => partsOf(new Date(text))

test.each([
  ['2024-02-31', '1900-01-01T00:00', '2026-05-05T10:20', [2024, 1, 29], [1, 29]],
  ['2026-12-31', '1900-01-01T00:00', '2026-05-05T10:20', [2026, 4, 5], [1, 5]],
  ['1800-01-01', '1906-03-04T00:00', '2026-05-05T10:20', [1906, 2, 4], [4, 31]],
  ['2026-05-30', '2026-05-30T23:15', '2026-06-01T22:15', [2026, 4, 30], [30, 31]],
])('the date %s, limited to %s until %s, becomes the closest valid day', (wish, earliest, latest, day, days) => {
  const [year = 0, month = 0, date = 0] = wish.split('-').map(Number)
  const { chosen, ranges } = choose([year, month - 1, date, 12, 0], parts(earliest), parts(latest))
  expect([chosen.slice(0, 3), ranges[2]]).toEqual([day, days])
})

test('hours and minutes are only limited on the first and the last day', () => {
  const times = (wish: DateParts) => {
    const { chosen, ranges } = choose(wish, parts('2026-05-30T14:15'), parts('2026-06-02T13:00'))
    return [chosen.slice(3), ...ranges.slice(3)]
  }
  expect(times([2026, 4, 30, 9, 0])).toEqual([
    [14, 15],
    [14, 23],
    [15, 59],
  ])
  expect(times([2026, 4, 31, 9, 0])).toEqual([
    [9, 0],
    [0, 23],
    [0, 59],
  ])
  expect(times([2026, 5, 2, 13, 45])).toEqual([
    [13, 0],
    [0, 13],
    [0, 0],
  ])
})
