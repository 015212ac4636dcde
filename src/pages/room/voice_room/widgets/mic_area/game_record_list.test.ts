// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { gameRecordListProvider } from './game_record_list'

afterEach(StateObject.reset)

test.each([
  [1, 'RoomGameAwardEvent'],
  [2, 'RoomGameAwardEvent2'],
] as const)(
  'a win in game %i that is pushed while the list loads comes before the loaded ones',
  async (game, event) => {
    longLinkRoomIdHandlerProvider('502').listen()
    await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider('502').state).toBe(true))
    for (const path of ['/api/lobby/lists', '/api/lobby/playTo/lists']) peer.script(path, { delay: 500 })
    const list = gameRecordListProvider('502', game)
    list.listen()
    const nicks = () => list.value?.records.map(({ win }) => win.nick)
    peer.push('room:502', event, { nick: 'Lucky', win: 5 })
    await list.future
    expect(nicks()?.slice(0, 2)).toEqual(['Lucky', 'Ana'])
  },
)
