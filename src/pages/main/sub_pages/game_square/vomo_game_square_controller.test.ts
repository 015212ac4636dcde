// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { FunctionGameRecordListModel } from '#/model/room/function_game'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { peer } from '#/testing/test_peer'
import { hotRoomsProvider, vomoGameSquareControllerProvider } from './vomo_game_square_controller'

const win = (win: number, countryCodes: readonly string[] | null = null) =>
  FunctionGameRecordListModel.fromJson({ win, countryCodes })
const feed = () => vomoGameSquareControllerProvider().value?.map(({ win }) => win)

test('a win that is pushed while the list loads is added at the top', async () => {
  const wins = vomoGameSquareControllerProvider()
  wins.listen()
  wins.insertData(win(1))
  await wins.future
  expect([feed()?.length, feed()?.[0]]).toEqual([13, 1])
})

test('a win is only shown in the countries that it is meant for', async () => {
  await Promise.all([myUserInfoProvider().future, vomoGameSquareControllerProvider().future]) // Ana is in "SA"
  for (const [i, countries] of [['sa'], ['EG'], [], null].entries())
    vomoGameSquareControllerProvider().insertData(win(i, countries))
  expect(feed()?.slice(0, 3)).toEqual([3, 2, 0])
})

test.each([
  [100, 101],
  [101, 90],
  [150, 41],
  [191, 1],
])('a list of %d wins has %d entries after the next win', async (before, after) => {
  const wins = vomoGameSquareControllerProvider()
  wins.listen()
  await wins.future
  wins.value = Array.from({ length: before }, (_, i) => win(i))
  wins.insertData(win(-1))
  expect([feed()?.length, feed()?.[0]]).toEqual([after, -1])
})

test('a game opens in one of eight hot rooms, even if loading them has failed before', async () => {
  const enter = vi.spyOn(roomManagerProvider(), 'tryEnterRoom').mockResolvedValue()
  const failures = vi.spyOn(console, 'error').mockReturnValue()
  peer.script('/api/home/room/recommend', { code: 1000 })
  const rooms = hotRoomsProvider()
  rooms.listen()
  await expect(rooms.future).rejects.toThrow()
  await rooms.enterRoomFromGame('https://a.test/')
  expect(rooms.value).toHaveLength(8)
  const { calls } = enter.mock
  expect(rooms.value!.map(({ roomId }) => roomId)).toContain(calls[0]?.[0])
  expect(calls[0]?.[1]).toMatchObject({ gameURL: 'https://a.test/', isShowInviteTips: true })
  failures.mockRestore()
})
