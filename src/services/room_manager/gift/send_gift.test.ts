// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { sendGift } from './send_gift'

const rose = new SendRoomGiftRequest({
  targetUids: [1002, 1003],
  sendType: SendType.onMic,
  roomId: '500',
  giftId: 101,
  giftCount: 1,
  giftSource: 1,
  comboId: '',
  comboCount: 1,
  price: 1,
  userBackpackId: null,
})
const sent = () => peer.requests('/api/gift/send').length

beforeEach(() => authenticationUIDProvider().future)

test.each([
  ['a response', {}, 2],
  ['a refusal', { code: 10003 }, 2],
  ['a lost response', { lose: 'reply' }, 1],
] as const)('after %s, the same gift is sent again or held back', async (_, step, requests) => {
  peer.script('/api/gift/send', step)
  await sendGift(rose)
  await sendGift(rose)
  expect(sent()).toBe(requests)
})

test('the same gift to the same users is one order, however they were chosen', async () => {
  peer.script('/api/gift/send', { lose: 'request' })
  await Promise.all([sendGift(rose), sendGift(rose)])
  expect(await sendGift(rose.copyWith({ targetUids: [1003, 1002], sendType: SendType.multi }))).toBeNull()
  await Promise.all([sendGift(rose.copyWith({ giftCount: 2 })), sendGift(rose.copyWith({ targetUids: [1002] }))])
  expect(sent()).toBe(3)
})

test('a gift isn’t sent if another user signs in first', async () => {
  const given = sendGift(rose)
  await authenticationUIDProvider().set(1002)
  await given
  expect(sent()).toBe(0)
})

test.each<[string, boolean, number, Record<string, unknown>]>([
  ['this gift', true, 1001, {}],
  ['the same gift of another user', false, 1004, {}],
  ['another gift', false, 1001, { giftId: 103 }],
  ['the same gift for somebody else', false, 1001, { targetUids: [1002] }],
])('the room’s push about %s replaces a lost response: %s', async (_, isSent, uid, other) => {
  const room = longLinkRoomIdHandlerProvider('500')
  room.listen()
  await room.subscribed(5000)
  peer.script('/api/gift/send', { delay: 300, lose: 'request' })
  const given = sendGift(rose)
  await vi.waitFor(() => expect(sent()).toBe(1))
  await peer.as(uid, 'POST /api/gift/send', { ...rose.copyWith(other).toJSON() })
  expect((await given)?.code === 200).toBe(isSent)
})
