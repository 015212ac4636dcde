// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RoomScreenGiftMsg, SendType } from '#/model/gift/room_gift'
import { IGNITER, RocketGameModel } from '#/model/room/rocket_game'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { IsInRoom, isInRoomProvider } from '#/services/room_manager/is_in_room'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { VomoFpsMonitor } from '#/utils/phone/vomo_fps_monitor'
import { giftBigEffectEnabledControllerProvider, giftEffectEnabledControllerProvider } from './effect_switches'
import { type BulletInfo, giftBulletProvider } from './gift_bullet'
import { giftFlowingQueueProvider } from './gift_flowing_queue'
import { luckyGiftControllerProvider, luckyNumControllerProvider } from './lucky_controllers'
import { allRoomGiftControllerProvider, GiftFile, roomGiftControllerProvider } from './room_gift_controller'
import { voiceRoomGiftControllerProvider } from './voice_room_gift_controller'

const roomId = '500'
const [ME, OTHER] = [1001, 1002]
const user = (uid: number) => ({ uid, nick: `N${uid}`, gender: 1 })

interface Sent {
  uid?: number
  id?: number
  giftType?: number
  animationUrl?: string
  isCombo?: number
  sendType?: SendType
  [more: string]: unknown
}
function gift({ uid = OTHER, id = 1, giftType = 1, animationUrl = '', isCombo = 0, ...more }: Sent = {}) {
  const gift = {
    id,
    name: '',
    icon: 'rose.webp',
    animationUrl,
    levelType: 1,
    giftType,
    price: 1,
    cornerMark: '',
    isCombo,
  }
  const counts = { count: 1, giftCount: 1, comboCount: 1, giftSource: 1, gold: 1 }
  const event = 'roomScreenSendGiftComboEvent'
  return {
    gift,
    ...counts,
    sendType: 1,
    uids: [ME],
    event,
    uid,
    userInfo: user(uid),
    roomId,
    targetUsers: user(ME),
    ...more,
  }
}
const give = (sent: Sent) => voiceRoomGiftControllerProvider(roomId).receiveGift(RoomScreenGiftMsg.fromJson(gift(sent)))

beforeEach(async () => {
  isInRoomProvider.override(
    class extends IsInRoom {
      override build() {
        return true
      }
    },
  )
  vi.spyOn(VomoResLoader, 'load').mockImplementation(async (url) => (url === 'broken' ? undefined : new Blob(['film'])))
  voiceRoomGiftControllerProvider(roomId).listen()
  await authenticationUIDProvider().future
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  StateObject.reset()
})

const flights = () => Boolean(giftBulletProvider(roomId).next().picture)
const films = () => roomGiftControllerProvider(roomId).state.map(({ data }) => data)
const flyOvers = () => allRoomGiftControllerProvider(roomId).state.map(({ data }) => data)

test.each<[string, Sent, { flies?: boolean; film?: boolean; flyOver?: boolean }]>([
  ['a plain gift', {}, { flies: true }],
  ['a gift with an animation', { animationUrl: 'a.svga' }, { film: true }],
  ["a gift whose animation can't be loaded", { animationUrl: 'broken' }, {}],
  ['a plain gift for the room', { sendType: SendType.onRoom }, { flyOver: true }],
  ['a small gift', { giftType: 2, animationUrl: 'a.svga' }, { flies: true }],
  ['a small gift for all seats', { giftType: 2, sendType: SendType.onMic }, { flies: true, flyOver: true }],
  ['a gift of another room', { roomId: '7' }, {}],
  ['a push about the prize of a lucky gift', { event: 'LuckyGiftSendMsg' }, {}],
])('only the right effects are shown for %s', async (_, sent, { flies = false, film = false, flyOver = false }) => {
  give(sent)
  await vi.waitFor(() => expect([films().length, flyOvers().length]).toEqual([Number(film), Number(flyOver)]))
  expect(flights()).toBe(flies)
})

test('a rocket waits for the animation of the gift that has launched it, even if that is still loading', async () => {
  let arrive = (_: Blob) => {}
  const launching = new Promise<Blob>((resolve) => {
    arrive = resolve
  })
  vi.mocked(VomoResLoader.load).mockImplementation(async (url) => (url === 'ring' ? launching : new Blob(['film'])))
  give({ animationUrl: 'first' })
  give({ animationUrl: 'second' })
  await vi.waitFor(() => expect(films()).toHaveLength(1))
  give({ uid: 7, animationUrl: 'ring' })
  const queue = roomGiftControllerProvider(roomId)
  const launch = queue.launch(new RocketGameModel({ roomId, roomUid: 1, winnerList: [{ uid: 7, role: IGNITER }] }))
  arrive(new Blob(['film']))
  await launch
  const seen: string[] = []
  for (; queue.state.length; queue.removeTask(queue.state[0]!))
    for (const { data } of queue.state) seen.push(data instanceof GiftFile ? data.url : 'rocket')
  expect(seen).toEqual(['first', 'ring', 'rocket', 'second'])
})

test('effects that the user has switched off are not shown', async () => {
  await giftBigEffectEnabledControllerProvider().set(false)
  give({ animationUrl: 'a.svga' })
  give({ giftType: 2, sendType: SendType.onRoom })
  await vi.waitFor(() => expect(flyOvers()).toHaveLength(1))
  expect([flights(), films()]).toEqual([false, []])
  await giftEffectEnabledControllerProvider().set(false)
  allRoomGiftControllerProvider(roomId).invalidate()
  give({ giftType: 2, sendType: SendType.onRoom })
  await VomoResLoader.load('')
  expect(flyOvers()).toEqual([])
})

const notices = () =>
  giftFlowingQueueProvider(roomId).state.map(
    ({ message, target }) => `${message.uid}>${target} ${message.totalGiftCount}`,
  )
const combo = (uid: number, totalGiftCount: number, more: Sent = {}) =>
  give({ uid, isCombo: 1, totalGiftCount, ...more })

test('a combo has one notice, which counts up in its place and disappears after the last gift', () => {
  vi.useFakeTimers()
  giftFlowingQueueProvider(roomId).invalidate()
  combo(3, 1)
  combo(4, 1)
  expect(notices()).toEqual(['4>N1001 1', '3>N1001 1'])
  combo(5, 1)
  combo(3, 2)
  expect(notices()).toEqual(['4>N1001 1', '5>N1001 1', '3>N1001 2'])
  vi.advanceTimersByTime(3000)
  combo(4, 9, { sendType: SendType.multi, uids: [1, 2, 3] })
  combo(3, 3)
  vi.advanceTimersByTime(3000)
  expect(notices()).toEqual(['4>3 People 9', '3>N1001 3'])
})

test("notices of other users do not replace the user's own notice", () => {
  combo(3, 1)
  combo(ME, 1)
  for (const uid of [4, 5, 6]) combo(uid, 1)
  expect(notices().slice(-2)).toEqual(['1001>N1001 1', '3>N1001 1'])
})

test('in rooms that offer "Treasure", the notice of a lucky combo is updated by the pushes with its prize', async () => {
  const heard = longLinkRoomIdHandlerProvider(roomId)
  await vi.waitFor(() => expect(heard.state).toBe(true))
  const games = functionGameControllerProvider(roomId)
  games.listen()
  await games.future
  const send = (event: string, totalGiftCount: number, totalCoinCount = 0) =>
    peer.push(`room:${roomId}`, event, gift({ isCombo: 1, isLuckyGift: true, event, totalGiftCount, totalCoinCount }))
  send('roomScreenSendGiftComboEvent', 9)
  send('LuckyGiftSendMsg', 9, 50)
  send('roomScreenSendGiftComboEvent', 31)
  send('LuckyGiftSendMsg', 30, 80)
  await vi.waitFor(() => expect(notices()).toEqual(['1002>N1001 30']))
  expect(giftFlowingQueueProvider(roomId).state[0]!.addCoinCount).toBe(30)
  expect(luckyNumControllerProvider(roomId).state.map(({ data }) => data.film)).toEqual([
    'assets/animations/luck_num30.mp4',
  ])
})

test.each([
  [9, 0, undefined],
  [12, 8, 10],
  [19, 12, undefined],
  [25, 19, 20],
  [9999, 0, 5000],
])('the lucky number for a combo that grows to %i gifts from %i: %s', (total, former, step) => {
  const numbers = luckyNumControllerProvider(roomId)
  numbers.addCombo({ uid: OTHER, nick: '' }, total, former)
  expect(numbers.state.map(({ data }) => data.film)).toEqual(step ? [`assets/animations/luck_num${step}.mp4`] : [])
})

test.each([
  [3, OTHER, undefined],
  [3, ME, 'small'],
  [5, OTHER, 'small'],
  [null, OTHER, 'small'],
  [10, OTHER, 'medium'],
  [25.5, OTHER, 'big'],
])('the animation for a win of %s times the price by the user %i: %s', (multiply, uid, size) => {
  const wins = luckyGiftControllerProvider(roomId)
  wins.addGift({ userBaseInfo: user(uid), amount: 1, multiply } as never, 'a')
  expect(wins.state.map(({ data }) => data.film)).toEqual(size ? [`assets/animations/luck_win_${size}.mp4`] : [])
})

test.each([
  [60, false, 10],
  [20, false, 5],
  [10, false, 3],
  [5, true, 1],
  [5, false, 0],
])('at %i frames per second (own gift: %s), %i of ten waves fly', (fps, isSelf, waves) => {
  vi.spyOn(VomoFpsMonitor, 'uiFps', 'get').mockReturnValue(fps)
  const bullets = giftBulletProvider(roomId)
  const gift: BulletInfo = { icon: '', uids: [1], isSelf, onArrival() {}, flying: 0 }
  bullets.launch(gift, 10)
  const seen = Array.from({ length: 20 }, () => bullets.next().wave).filter(Boolean)
  expect(seen).toHaveLength(waves)
})
