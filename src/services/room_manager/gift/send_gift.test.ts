// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { UserApi } from '#/services/api/user_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { isBeingSent, sendGift } from './send_gift'

const rose = new SendRoomGiftRequest({
  targetUids: [1002],
  sendType: SendType.single,
  roomId: '500',
  giftId: 101,
  giftCount: 1,
  giftSource: 1,
  comboId: '',
  comboCount: 1,
  price: 1,
  userBackpackId: null,
})
const restart = () => authenticationUIDProvider().set(1001)

beforeEach(() => authenticationUIDProvider().future)

test('a gift without a response counts as being sent for 30 seconds, even after a restart', async () => {
  peer.script('/api/gift/send', { delay: 300 })
  void sendGift(rose)
  await vi.waitFor(() => expect(peer.requests('/api/gift/send')).toHaveLength(1))
  expect(await isBeingSent(rose)).toBe(true)
  await restart()
  expect([await isBeingSent(rose), await isBeingSent(rose.copyWith({ giftCount: 2 }))]).toEqual([true, false])
  peer.shiftClock(31_000)
  await UserApi.getUserPurse() // the response updates the estimate of the server's clock
  expect(await isBeingSent(rose)).toBe(false)
})

test('a gift still counts as being sent if the response arrived while the page was being closed', async () => {
  dispatchEvent(new Event('beforeunload'))
  await sendGift(rose)
  dispatchEvent(new Event('pageshow'))
  await restart()
  expect(await isBeingSent(rose)).toBe(true)
})

test.each([
  ['a response', {}, false, false],
  ['a refusal', { code: 10003 }, false, false],
  ['a lost response, which a reload may have caused', { lose: 'reply' }, false, true],
] as const)('after %s, the same gift can be sent again', async (_, step, isOpen, isOpenAfterRestart) => {
  peer.script('/api/gift/send', step)
  await sendGift(rose)
  expect(await isBeingSent(rose)).toBe(isOpen)
  await restart()
  expect(await isBeingSent(rose)).toBe(isOpenAfterRestart)
})
