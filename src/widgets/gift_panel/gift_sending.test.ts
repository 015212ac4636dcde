// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { GiftModel, TabGiftModel } from '#/model/gift/gift'
import { RoomUserTopInfo } from '#/model/room/room_info'
import { RoomMicModel } from '#/model/room/room_mic'
import { overlay } from '#/overlay/overlay'
import { RoomApi } from '#/services/api/room_api'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { comboButtonProvider } from '#/services/room_manager/combo/combo_button'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomUserRankListProvider } from '#/services/room_manager/room_audience'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { giftPageViewIndexProvider, tabGiftListProvider } from './choice/gift_list'
import { giftCanSendSelfProvider, selectedGiftUsersProvider } from './choice/gift_receivers'
import { giftSendCountProvider, selectedGiftProvider } from './choice/selected_gift'
import { giftSendingProvider } from './gift_sending'
import { VomoRechargeCoinsAlter } from './vomo_recharge_coins_alter'

const ME = 1001
const ROOM = '500'
const tea = GiftModel.dressUp.copyWith({ id: 104, name: 'Tea', price: 5, isCombo: 1 })
const ownTea = tea.copyWith({ userBackpackId: 7, amount: 3, isCombo: 2 })
const tabs = [
  new TabGiftModel({ tabId: 1, tab: 'Popular', giftInfoDTOS: [tea] }),
  TabGiftModel.backpack('Backpack', [ownTea]),
]

vi.spyOn(RoomApi, 'tabGiftList').mockResolvedValue(tabs)
const send = vi.spyOn(RoomApi, 'sendGift')
const recharge = vi.spyOn(VomoRechargeCoinsAlter, 'show')
const close = vi.fn()
const users = () => selectedGiftUsersProvider(ROOM)
const sending = (uid?: number) => giftSendingProvider(ROOM, uid)
const audience = (audienceCount: number) =>
  roomUserRankListProvider(ROOM).editInfo(new RoomUserTopInfo({ audienceCount, roomAudience: [] }))
const toasts = () => overlay.state.toasts.map(({ content }) => content)

/** Puts users on the seats of the room, in the given order. */
async function seat(...uids: number[]) {
  await roomMicDataListProvider(ROOM).future
  const seats = uids.map((uid, position) => {
    const userBase = { uid, nick: `${uid}`, gender: 1 }
    return RoomMicModel.fromJson({
      position,
      isLock: false,
      isMute: false,
      roomUserBaseDto: { userBase, roomIdentity: 'ROOM_AUDIENCE' },
    })
  })
  roomMicDataListProvider(ROOM).value = seats.length
    ? seats
    : [new RoomMicModel({ position: 0, isLock: false, isMute: false })]
}

beforeEach(async () => {
  for (const spy of [send, recharge, close]) spy.mockReset()
  send.mockResolvedValue({ code: 200, message: '', data: 'combo' })
  recharge.mockResolvedValue()
  overlay.dismissAll({ force: true })
  overlay.state = { ...overlay.state, toasts: [] }
  await authenticationUIDProvider().future
  const states = [
    tabGiftListProvider(),
    giftPageViewIndexProvider(),
    selectedGiftProvider(ROOM),
    giftCanSendSelfProvider(),
  ]
  for (const state of [
    ...states,
    giftSendCountProvider(ROOM),
    roomMicDataListProvider(ROOM),
    comboButtonProvider(ROOM),
  ])
    state.listen()
  await vi.waitFor(() => expect(peer.requests('/api/system/config/sendByOneself')).toHaveLength(1))
  roomUserRankListProvider(ROOM).listen()
  await longLinkRoomIdHandlerProvider(ROOM).subscribed(5000) // makes the state of the room reload
  await roomUserRankListProvider(ROOM).future
  await seat(ME, 1002, 1003)
  audience(20)
  meWallerDataProvider().listen()
  await meWallerDataProvider().future
  meWallerDataProvider().value = { ...meWallerDataProvider().value!, coin: 100 } as never
  users().listen()
})

test.each<[string, () => unknown, number | undefined, object | string]>([
  [
    'everybody on a seat',
    () => {},
    undefined,
    { sendType: 2, targetUids: [ME, 1002, 1003], price: 5, userBackpackId: null },
  ],
  [
    'everybody on a seat except me',
    () => {
      giftCanSendSelfProvider().state = false
      giftSendCountProvider(ROOM).set(10)
    },
    undefined,
    { sendType: 2, targetUids: [1002, 1003], giftCount: 10 },
  ],
  ['the first user who is tapped', () => users().toggle(1002), undefined, { sendType: 1, targetUids: [1002] }],
  [
    'a user who is tapped while everybody is selected',
    () => {
      for (const target of ['select', 'all_mic'] as const) users().choose(target)
      users().toggle(1002)
    },
    undefined,
    { sendType: 1, targetUids: [1002] },
  ],
  ['one user', () => users().choose('select'), undefined, { sendType: 1, targetUids: [ME] }],
  [
    'two users, in the order in which they were picked',
    () => {
      users().choose('select')
      for (const uid of [ME, 1003, 1002]) users().toggle(uid)
    },
    undefined,
    { sendType: 6, targetUids: [1003, 1002] },
  ],
  ['everybody in the room', () => users().choose('all_room'), undefined, { sendType: 3, targetUids: null }],
  [
    'everybody else in the room, which costs all coins',
    () => {
      giftCanSendSelfProvider().state = false
      audience(21)
      users().choose('all_room')
    },
    undefined,
    { sendType: 3, targetUids: null },
  ],
  ['a given user', () => {}, 1009, { sendType: 1, targetUids: [1009], giftSource: 1, comboId: '', comboCount: 1 }],
  [
    'one user, from the backpack',
    () => {
      giftPageViewIndexProvider().show('backpack')
      users().choose('select')
    },
    undefined,
    { giftSource: 2, userBackpackId: 7 },
  ],
  [
    'everybody on a seat, for whom the backpack has too few',
    () => {
      giftPageViewIndexProvider().show('backpack')
      giftSendCountProvider(ROOM).set(2)
    },
    undefined,
    'not enough gift',
  ],
  [
    'everybody in the room, which costs too many coins',
    () => {
      users().choose('all_room')
      giftSendCountProvider(ROOM).set(2)
    },
    undefined,
    'not enough coin',
  ],
  ['nobody', () => users().toggle(ME) ?? users().toggle(ME), undefined, 'no user to send gift'],
  [
    'everybody else in a room where I am alone',
    () => {
      giftCanSendSelfProvider().state = false
      audience(1)
      users().choose('all_room')
    },
    undefined,
    'no user to send gift',
  ],
  ['users who have left their seats meanwhile', () => users().state && seat(), undefined, 'no user to send gift'],
  [
    'a user who has left their seat, and nobody else',
    () => {
      users().choose('select')
      return seat(1002, 1003)
    },
    undefined,
    'no user to send gift',
  ],
])('a gift for %s', async (_, choose, uid, outcome) => {
  if (uid) for (const state of [selectedGiftProvider, giftSendCountProvider]) state(ROOM).listen()
  await choose()
  await Promise.all([sending(uid).send(close), sending(uid).send(close)])
  expect(close).toHaveBeenCalled()
  expect(isGivingProvider().state).toBe(typeof outcome === 'object')
  if (typeof outcome === 'string') expect([send.mock.calls, toasts()]).toEqual([[], [outcome]])
  else {
    expect(send.mock.calls).toEqual([[expect.objectContaining(outcome)]])
    expect(comboButtonProvider(ROOM).state?.combo.request).toMatchObject({ ...outcome, comboId: 'combo' })
  }
})

test('if the user has too few coins, the panel opens again after the recharge with the same selection', async () => {
  let end!: () => void
  recharge.mockReturnValueOnce(new Promise((resolve) => (end = resolve)))
  giftSendCountProvider(ROOM).set(7)
  const road = sending().send(close)
  expect([send.mock.calls.length, toasts()]).toEqual([0, ['not enough coin']])
  expect([close.mock.calls.length, overlay.isShowing('gift_panel')]).toEqual([1, false])
  end()
  await road
  expect([overlay.isShowing('gift_panel'), giftSendCountProvider(ROOM).state]).toEqual([true, 7])
})

test.each([
  ['a refusal', { code: 10003, message: 'Too few coins' }, 'Too few coins'],
  ['a busy server', { status: 503 }, 'send gift error'],
  [
    'a lost request',
    { lose: 'request' },
    'No response from the server. Check whether it went through before you try again',
  ],
] as const)('%s closes the panel and shows a toast', async (_, step, told) => {
  send.mockReset()
  peer.script('/api/gift/send', step)
  await sending().send(close)
  expect([close.mock.calls.length, toasts(), isGivingProvider().state, sending().state]).toEqual([
    1,
    [told],
    false,
    false,
  ])
  expect(comboButtonProvider(ROOM).state).toBeUndefined()
})

test('if only the response gets lost, the gift counts as sent, and the user can send the same one again', async () => {
  send.mockReset()
  peer.script('/api/gift/send', { lose: 'reply' })
  for (const count of [1, 2]) {
    await sending().send(close)
    expect([close.mock.calls.length, toasts(), peer.requests('/api/gift/send').length]).toEqual([count, [], count])
  }
  expect(comboButtonProvider(ROOM).state?.combo.request.comboId).toBeTruthy()
})

test('the panel stays open if the user declines the notice of the server', async () => {
  send.mockResolvedValue({ code: 10203, message: 'The price has changed', data: null })
  const road = sending().send(close)
  await vi.waitFor(() => expect(overlay.isShowing('general_dialog')).toBe(true))
  overlay.dismiss('general_dialog')
  await road
  expect([close.mock.calls.length, isGivingProvider().state, sending().state]).toEqual([0, false, false])
})

/** Sends a gift whose response is slow, and closes the panel. */
async function sendSlowly() {
  let answer!: (reply: Awaited<ReturnType<typeof RoomApi.sendGift>>) => void
  send.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const sent = sending().send(close)
  await vi.waitFor(() => expect(send).toHaveBeenCalledOnce())
  await vi.waitFor(() => expect(sending().state).toBe(false))
  return { answer, sent }
}

test('a panel that is opened again can’t send the gift that is still in flight, and leaves its combo button alone', async () => {
  const { answer, sent } = await sendSlowly()
  await sending().send(close)
  expect([toasts(), send.mock.calls.length]).toEqual([['In payment'], 1])
  answer({ code: 200, message: '', data: 'late' })
  await sent
  expect(comboButtonProvider(ROOM).state?.combo.request).toMatchObject({ comboId: 'late' })
})

test('the combo button belongs to the last gift, even if the response to an earlier one comes later', async () => {
  const { answer, sent } = await sendSlowly()
  giftSendCountProvider(ROOM).set(2)
  await sending().send(close)
  answer({ code: 200, message: '', data: 'late' })
  await sent
  comboButtonProvider(ROOM).tap()
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(3))
  expect(send.mock.lastCall![0]).toMatchObject({ giftCount: 2, comboId: 'combo' })
})
