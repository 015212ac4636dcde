import { afterEach, expect, test } from 'vitest'
import { StateObject } from '#/state/state_object'
import {
  VomoGameMicAreaModelType as Game,
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
} from './room_mic_area_state_controller'

afterEach(StateObject.reset)

const area = () => roomMicAreaStateControllerProvider()
const state = () => Object.values(area().state)

test('the game area follows the status from the server', () => {
  area().listen()
  area().set(1, Game.gameMining)
  expect(state()).toEqual([true, true, Game.gameMining])
  area().set(1, 0)
  expect(state()).toEqual([true, true, Game.gameMining])
  area().set(1, 3)
  expect(state()).toEqual([false, false, Game.gameMining])
  area().set(0, Game.gameMenu)
  expect(state()).toEqual([false, false, Game.gameMenu])
})

test('a minimized game stays open, and can be shown again', () => {
  area().listen()
  const keep = roomMicAreaKeepControllerProvider()
  keep.listen()
  area().openFunctionGameAward({ isResponseStatusChange: true, lobbyType: Game.gameDefault })
  keep.onMinimize()
  expect([keep.state, ...state()]).toEqual([true, false, true, Game.gameDefault])
  keep.onMaximize()
  expect([keep.state, ...state()]).toEqual([false, true, true, Game.gameDefault])
})
