// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { StateObject } from '#/state/state_object'
import { showRocketWin } from './rocket_game_alert'
import { RocketWin } from './rocket_win'

vi.useFakeTimers()
afterEach(StateObject.reset)

test('the prizes of a rocket are shown after the user has finished giving gifts', async () => {
  const endGiving = isGivingProvider().begin()
  void showRocketWin(new RocketWin({ role: 1, prizeResults: [] }))
  await vi.advanceTimersByTimeAsync(5000)
  expect(overlay.isShowing()).toBe(false)
  endGiving()
  await vi.advanceTimersByTimeAsync(1500)
  expect(overlay.isShowing()).toBe(true)
})
