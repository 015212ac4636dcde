// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { overlay } from '#/overlay/overlay'
import { RoomApi } from '#/services/api/room_api'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { comboButtonProvider } from './combo_button'

const rose = new SendRoomGiftRequest({
  targetUids: [1002],
  sendType: SendType.single,
  roomId: '500',
  giftId: 101,
  giftCount: 8,
  giftSource: 1,
  comboId: 'first',
  comboCount: 1,
  price: 1,
  userBackpackId: null,
})
const success = { code: 200, message: '', data: 'first' }
const send = vi.spyOn(RoomApi, 'sendGift')
const sent = () => send.mock.calls.map(([{ giftId, comboId, comboCount }]) => `${giftId} ${comboId} ${comboCount}`)
const button = () => comboButtonProvider('500')
const tap = (times: number) => {
  for (let i = 0; i < times; i++) button().tap()
}

let release: Unsubscribe
beforeEach(() => {
  overlay.state = { ...overlay.state, toasts: [] }
  vi.useFakeTimers()
  send.mockReset().mockResolvedValue(success)
  release = button().listen()
  button().show(rose)
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

test('each tap is sent once, with the gift that the button showed', async () => {
  tap(4)
  await vi.advanceTimersByTimeAsync(150)
  tap(1)
  await vi.advanceTimersByTimeAsync(100)
  expect(sent()).toEqual(['101 first 1', '101 first 4'])
  tap(2)
  button().show(rose.copyWith({ giftId: 102, comboId: 'second' }))
  tap(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect(sent().slice(2).sort()).toEqual(['101 first 2', '102 second 1'])
})

test('the button is hidden while another gift is being sent, and earlier taps are still sent', async () => {
  tap(3)
  const showNext = button().hideWhileSending()
  tap(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect([button().state, sent()]).toEqual([undefined, ['101 first 1', '101 first 2']])
  showNext(rose.copyWith({ giftId: 102, comboId: 'second' }))
  tap(1)
  await vi.advanceTimersByTimeAsync(0)
  expect(sent().at(-1)).toBe('102 second 1')
})

test('the next request waits for a response or a failure, and no tap is sent twice', async () => {
  let fail!: (error: Error) => void
  send.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
  tap(3)
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent()).toEqual(['101 first 1'])
  fail(new Error('lost'))
  await vi.advanceTimersByTimeAsync(300)
  expect(sent()).toEqual(['101 first 1', '101 first 2'])
  expect(overlay.state.toasts.map(({ content }) => content)).toEqual(['send gift error'])
})

test.each([
  ['the button disappears', () => vi.advanceTimersByTimeAsync(5500)],
  [
    'the user leaves the room',
    () => {
      release()
      return vi.advanceTimersByTimeAsync(10)
    },
  ],
])('taps that wait for a response are dropped when %s', async (_, leave) => {
  let answer!: (reply: typeof success) => void
  send.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  tap(4)
  await leave()
  answer(success)
  await vi.advanceTimersByTimeAsync(1000)
  expect(sent()).toEqual(['101 first 1'])
})

test('a refusal shows its reason, and drops the waiting taps', async () => {
  send.mockResolvedValue({ code: 10003, message: 'Too few coins', data: null })
  tap(5)
  await vi.advanceTimersByTimeAsync(300)
  expect(sent()).toHaveLength(1)
  expect(overlay.state.toasts.map(({ content }) => content)).toEqual(['Too few coins'])
})

test('the button stays while gifts arrive, and pop-ups wait until it has disappeared', async () => {
  await vi.advanceTimersByTimeAsync(4000)
  button().combo()
  await vi.advanceTimersByTimeAsync(4999)
  expect([button().state?.isLeaving, isGivingProvider().state]).toEqual([undefined, true])
  await vi.advanceTimersByTimeAsync(1)
  button().combo()
  tap(1)
  expect([button().state?.isLeaving, sent()]).toEqual([true, []])
  await vi.advanceTimersByTimeAsync(500)
  expect([button().state, isGivingProvider().state]).toEqual([undefined, false])
})
