// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { StrategyPushConfigModel, StrategyPushDataModel } from '#/model/home/strategy_push'
import type { RoomInfo } from '#/model/room/room_info'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { CommonApi } from '#/services/api/common_api'
import { RoomApi } from '#/services/api/room_api'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { strategyPushControllerProvider } from './strategy_push_controller'

vi.useFakeTimers()

/**
 * Each pair is one step. Its count also serves as the step's name here, since the mocked request
 * records it.
 */
const rule = (eventType: string, ...steps: [timer: number | null, count: number][]) =>
  StrategyPushConfigModel.fromJson({ eventType, timesCount: steps.map(([timer, count]) => ({ timer, count })) })
/**
 * Steps are keyed by their time, so count 5 replaces count 1 at 3 seconds. Times of 0 and null
 * never start a timer. One second is added to the rest, so count 2 is due after 2 seconds and
 * count 5 after 4.
 */
const rules = [
  rule('RECOMMEND_IN_ROOM', [3, 1], [1, 2], [0, 3], [null, 4], [3, 5]),
  rule('HOST_INVITATION_ROOM_GAME', [1, 1]),
]
const offer = (type: string, requestId: string) => StrategyPushDataModel.fromJson({ type, requestId })
let asked: (number | null)[]
const thrownAway = vi.spyOn(CommonApi, 'strategyThrowAway').mockResolvedValue(true)
/**
 * The async variant also lets promises settle, which is needed because timers are only set once
 * the rules have loaded.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(1000 * count)

beforeEach(() => {
  asked = []
  thrownAway.mockClear()
  vi.spyOn(CommonApi, 'getStrategyPushConfig').mockResolvedValue(rules)
  // Set again before each test, because beBusy replaces it with an offer of a room.
  vi.spyOn(CommonApi, 'getStrategyPushData').mockImplementation(async (_, { count }) => {
    asked.push(count)
    return offer('game', 'https://game')
  })
  // Must come before the rules are built: a user who is signed out gets an empty list.
  authenticationIsLoginProvider().state = true
  strategyPushControllerProvider().listen()
})
afterEach(StateObject.reset)

test('each step requests its offer when it is due, and starts over when the event happens again', async () => {
  const push = strategyPushControllerProvider()
  void push.triggerRecommendedUserInRoomTimer()
  await seconds(1.9)
  expect(asked).toEqual([])
  await seconds(0.2)
  expect(asked).toEqual([2])
  void push.triggerRecommendedUserInRoomTimer()
  // Now 4.2 seconds have passed since the first trigger. Had its timers survived, count 5 would
  // have been requested at 4 seconds.
  await seconds(2.1)
  expect(asked).toEqual([2, 2])
  await seconds(60)
  expect(asked).toEqual([2, 2, 5])
})

test('a game that is offered after the user has left the room is reported as not shown', async () => {
  // The user isn't in a room, so canPlay is false and the offer is refused without waiting.
  void strategyPushControllerProvider().triggerGameTimer('500')
  await seconds(3)
  expect(thrownAway.mock.calls).toEqual([['HOST_INVITATION_ROOM_GAME', rules[1]!.timesCount![0], '']])
})

/** Makes the server recommend rooms while the user is giving gifts. The returned function ends the giving. */
async function beBusy() {
  // A recommended room waits for the main page to be on top.
  router.go('/main')
  const end = isGivingProvider().begin()
  vi.spyOn(RoomApi, 'getRoomInfo').mockResolvedValue({ detailInfo: {} } as RoomInfo)
  vi.spyOn(CommonApi, 'getStrategyPushData').mockResolvedValue(offer('room', '500'))
  void strategyPushControllerProvider().triggerRecommendedUserInRoomTimer()
  // Long enough for both steps. The offer of the first one waits, and that of the second is thrown
  // away because its event is already in the set of offered ones.
  await seconds(10)
  return end
}

test('if several offers arrive while the user is busy, only one is shown afterwards', async () => {
  const end = await beBusy()
  expect([overlay.isShowing(), thrownAway.mock.calls.length]).toEqual([false, 1])
  end()
  // Shorter than the countdown of 6 seconds, after which the view would close by itself and enter
  // the room.
  await seconds(2)
  expect(overlay.isShowing('recommended_user_in_room')).toBe(true)
  overlay.dismiss()
  await seconds(10)
  expect(overlay.isShowing()).toBe(false)
})

test("a recommended room isn't shown if the user has visited another room meanwhile", async () => {
  const end = await beBusy()
  roomManagerProvider().notifyListeners() // as if the user had entered a room and left it
  // Drops the report for the second step, so the one expected below belongs to the offer that was
  // waiting.
  thrownAway.mockClear()
  end()
  await seconds(2)
  expect([overlay.isShowing(), thrownAway.mock.calls.length]).toEqual([false, 1])
})

test('nothing is requested after the user has signed out', async () => {
  void strategyPushControllerProvider().triggerRecommendedUserInRoomTimer()
  // Count 2 has been requested, and count 5 is still pending when the user signs out.
  await seconds(2.5)
  authenticationIsLoginProvider().state = false
  await seconds(60)
  expect(asked).toEqual([2])
})
