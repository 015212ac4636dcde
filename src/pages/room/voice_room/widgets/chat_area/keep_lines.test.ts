import { expect, test } from 'vitest'
import { RoomScreenMsg } from '../../../../../model/room/room_screen'
import { keepLines } from './keep_lines'

/** Messages from the newest to the oldest. */
const lines = (newest: number, oldest: number) =>
  Array.from({ length: newest - oldest + 1 }, (_, i) => {
    const msgID = `${newest - i}`
    return new RoomScreenMsg({ msg: '', event: '', msgID, data: null })
  })

test.each([
  ['new lines come, and none goes', lines(10, 1), lines(10, 1), lines(13, 4), lines(13, 1)],
  ['also when all are new', lines(10, 1), lines(10, 1), lines(20, 11), lines(20, 1)],
  ['a cleared chat is empty', lines(13, 1), lines(13, 4), lines(14, 14), lines(14, 14)],
  ['too many new ones wait', lines(600, 101), lines(600, 501), lines(610, 511), lines(600, 101)],
])('while somebody reads further up, %s', (_, shown, former, messages, expected) => {
  expect(keepLines(shown, former, messages).map(({ msgID }) => msgID)).toEqual(expected.map(({ msgID }) => msgID))
})
