// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PkModel } from '#/model/room/room_push'
import { router } from '#/router/app_router'
import { VoiceRoomPageRoute } from '#/router/routes'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { BLUE, pkDataProvider, pkResultDataProvider, RED, sideOf } from './pk_data'

const ROOM = '502'
const OWNER = 1003

beforeEach(async () => {
  for (const uid of [OWNER, 1002]) await peer.as(uid, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
})
afterEach(StateObject.reset)

const begin = (...uids: number[]) =>
  peer.as(OWNER, 'POST /api/room/pk/begin', {
    roomId: ROOM,
    duration: 3,
    pkUserList: uids.map((uid, micIndex) => ({ uid, identity: [RED, BLUE][micIndex] ?? null, micIndex })),
  })
const give = (uid: number) =>
  peer.as(1002, 'POST /api/gift/send', {
    ...{ roomId: ROOM, targetUids: [uid], giftId: 101, giftCount: 5, comboCount: 1, comboId: '' },
    ...{ giftSource: 1, sendType: 1 },
  })
const end = () => peer.as(OWNER, 'POST /api/room/pk/over', { roomId: ROOM })

/** Loads the PK of the room and waits until its pushes arrive. */
async function watch() {
  for (const provider of [pkDataProvider, roomGiftControllerProvider, pkResultDataProvider]) provider(ROOM).listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true), 3000)
  await pkDataProvider(ROOM).future
}
/** The user whose victory animation is playing. */
const winner = () => roomGiftControllerProvider(ROOM).state.map(({ data }) => 'uid' in data && data.uid)[0]
const score = (identity: number) => sideOf(pkDataProvider(ROOM).value?.pkInfo?.pkMap ?? [], identity)?.pkScore

test('a user who enters during a PK sees its score, updates and winner', async () => {
  await begin(1002, OWNER)
  await give(OWNER)
  await watch()
  expect([score(RED), score(BLUE)]).toEqual([0, 5])
  await give(1002)
  await vi.waitFor(() => expect(score(RED)).toBe(5))
  await give(1002)
  await end()
  await vi.waitFor(() => expect(winner()).toBe(1002))
  expect(pkDataProvider(ROOM).isPking).toBe(false)
})

test('a user without a connection at the end of a PK sees the winner after the reconnect', async () => {
  await watch()
  await begin(1002, OWNER)
  await vi.waitFor(() => expect(pkDataProvider(ROOM).isPking).toBe(true))
  peer.cutLinks(1001)
  await give(OWNER)
  await end()
  expect(pkDataProvider(ROOM).isPking).toBe(true)
  await vi.waitFor(() => expect(winner()).toBe(OWNER), 5000)
  expect(pkDataProvider(ROOM).isPking).toBe(false)
})

test('a PK is kept after a failed reload', async () => {
  await begin(1002, OWNER)
  await watch()
  peer.script('/api/room/pk/info', { code: 500 }, 2)
  pkDataProvider(ROOM).invalidate()
  await vi.waitFor(() => expect(peer.requests('/api/room/pk/info').length).toBeGreaterThan(2))
  await pkDataProvider(ROOM).future.catch(() => {})
  expect(pkDataProvider(ROOM).isPking).toBe(true)
})

const side = (uid: number, pkScore: number) => ({ userInfo: { uid, nick: `${uid}`, gender: 1 }, pkScore })
const [red, blue] = [side(1, 0), side(2, 0)]
test.each([
  ['a PK with only one side is ignored', 1, [red], 'none', undefined, false],
  ['a PK with two sides starts', 1, [red, blue], 'double', undefined, false],
  ['a PK with three sides starts', 1, [red, blue, side(3, 0)], 'multi', undefined, false],
  ['the first side is shown as the winner', 4, [side(2, 7), red], 'none', 2, false],
  ['a result without a winner is shown', 4, [red, blue], 'none', undefined, true],
  ['a result without sides is ignored', 4, [], 'none', undefined, false],
  ['no winner is shown if a PK ends without a result', 3, [side(2, 7), red], 'none', undefined, false],
] as const)('%s', async (_, eventType, pkMap, type, winnerUid, hasResult) => {
  router.go(VoiceRoomPageRoute({ roomID: ROOM }))
  await watch()
  pkDataProvider(ROOM).onUpdate(PkModel.fromJson({ eventType, pkInfo: { pkId: '1', countdown: 0, pkMap } }))
  expect(pkDataProvider(ROOM).pkType).toBe(type)
  expect(winner()).toBe(winnerUid)
  expect(pkResultDataProvider(ROOM).state !== null).toBe(hasResult)
})

test('the result of a PK without a winner disappears when the next one starts', async () => {
  router.go(VoiceRoomPageRoute({ roomID: ROOM }))
  await watch()
  const tell = (eventType: number) =>
    pkDataProvider(ROOM).onUpdate(
      PkModel.fromJson({ eventType, pkInfo: { pkId: `${eventType}`, countdown: 0, pkMap: [red, blue] } }),
    )
  tell(4)
  expect(pkResultDataProvider(ROOM).state).not.toBeNull()
  tell(1)
  expect(pkResultDataProvider(ROOM).state).toBeNull()
})
