// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { voiceRoomGameAwardControllerProvider } from './voice_room_game_award_controller'

afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

test('the latest win is shown for 6 seconds, and a win without a user is ignored', async () => {
  const awards = voiceRoomGameAwardControllerProvider('502')
  awards.listen()
  functionGameControllerProvider('502').listen()
  await functionGameControllerProvider('502').future
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider('502').state).toBe(true))
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const win = (uid: number, winAmount: number, event = 'RoomGameAwardEvent') =>
    peer.push('room:502', event, { userBaseInfo: { uid, nick: 'Ana', gender: 2 }, winAmount })
  win(1001, 5)
  await vi.waitFor(() => expect(awards.state).toMatchObject({ winAmount: 5, lobbyType: 1 }))
  vi.advanceTimersByTime(4000)
  win(1001, 7, 'RoomGameAwardEvent2')
  win(0, 9)
  await vi.waitFor(() => expect(awards.state).toMatchObject({ winAmount: 7, lobbyType: 2 }))
  vi.advanceTimersByTime(4000)
  expect(awards.state).toMatchObject({ winAmount: 7 })
  vi.advanceTimersByTime(3000)
  expect(awards.state).toBeNull()
})
