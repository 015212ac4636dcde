import { expect, test } from 'vitest'
import { initialLines, type ShownLines, withMeasurement, withNewLines, withReading } from './shown_lines'

/** Returns the numbers of all lines, from `newest` down to 1. */
const upTo = (newest: number) => Array.from({ length: newest }, (_, i) => newest - i)
/** A chat with 100 lines, of which 8 fill the visible area. */
const chat = withMeasurement(withMeasurement(initialLines(upTo(100)), 5, -1), 10, 2)
type Change = (shown: ShownLines<number>) => ShownLines<number>
const news =
  (count: number): Change =>
  (shown) =>
    withNewLines(shown, upTo(shown.lines.length + count))
const clear: Change = (shown) => withNewLines(shown, [])
const read: Change = (shown) => withReading(shown, true)
const rest: Change = (shown) => withReading(shown, false)

test.each<[string, Change[], number]>([
  ['a full chat has a few more lines than fit', [], 10],
  ['after a few new lines, the old ones stay drawn', [news(3)], 13],
  ['after many new lines in small portions, twice as many as fit are drawn', [news(3), news(3), news(3)], 16],
  ['after many new lines at once, only those that fit are drawn', [news(50)], 8],
  ['after the chat was cleared, the number of lines is that which fits', [clear], 8],
  ['while the user reads older lines, all of them stay drawn', [read, news(50)], 60],
  ['when the user has scrolled down again, twice as many as fit are drawn', [read, news(50), rest], 16],
])('%s', (_, changes, drawn) => {
  const shown = changes.reduce((shown, change) => change(shown), chat)
  expect([shown.count, shown.fitting]).toEqual([drawn, 8])
})

test('more lines are drawn until they fill the chat or there are no more', () => {
  expect(withMeasurement(initialLines(upTo(100)), 5, -1).count).toBe(10)
  expect(withMeasurement(initialLines(upTo(3)), 3, -1).fitting).toBe(5)
})
