import { expect, test } from 'vitest'
import { firstLines, type ShownLines, whileReading, withNews, withPlace } from './shown_lines'

/** Lines by their numbers, newest first. */
const upTo = (newest: number) => Array.from({ length: newest }, (_, i) => newest - i)
/** A chat with 100 lines, of which eight fill it. */
const chat = withPlace(withPlace(firstLines(upTo(100)), 5, -1), 10, 2)
type Change = (shown: ShownLines<number>) => ShownLines<number>
const news =
  (count: number): Change =>
  (shown) =>
    withNews(shown, upTo(shown.lines.length + count))
const clear: Change = (shown) => withNews(shown, [])
const read: Change = (shown) => whileReading(shown, true)
const rest: Change = (shown) => whileReading(shown, false)

test.each<[string, Change[], number]>([
  ['a chat that is full', [], 10],
  ['a few new lines, behind which the old ones stay for a while', [news(3)], 13],
  ['many, one after the other', [news(3), news(3), news(3)], 16],
  ['a flood', [news(50)], 8],
  ['a chat that was cleared', [clear], 8],
  ['a flood over somebody who reads', [read, news(50)], 60],
  ['who has read and goes on', [read, news(50), rest], 16],
])('%s', (_, changes, drawn) => {
  const shown = changes.reduce((shown, change) => change(shown), chat)
  expect([shown.count, shown.fitting]).toEqual([drawn, 8])
})

test('lines are added until they fill the chat, unless there are no more', () => {
  expect(withPlace(firstLines(upTo(100)), 5, -1).count).toBe(10)
  expect(withPlace(firstLines(upTo(3)), 3, -1).fitting).toBe(5)
})
