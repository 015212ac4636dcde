// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { pkSettingDataProvider } from './pk_setting_data'

const ROOM = '500'
/**
 * A function, so each use asks the provider again and no test holds on to an object from an
 * earlier one.
 */
const setting = () => pkSettingDataProvider(ROOM)
const [ana, ben, chloe] = [1001, 1002, 1003] as const

beforeEach(async () => {
  // The index is also the seat: ana gets 0, ben 1 and chloe 2. The micIndex values expected below
  // come from this.
  for (const [position, uid] of [ana, ben, chloe].entries()) {
    await peer.as(uid, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
    await peer.as(uid, 'POST /api/room/mic/up', { roomId: ROOM, position })
  }
  roomMicDataListProvider(ROOM).listen()
  setting().listen()
  await roomMicDataListProvider(ROOM).future
  roomIdentifyProvider(ROOM).listen()
  await roomIdentifyProvider(ROOM).future
  // Set only after the role has loaded, so the loaded role can't replace it. As audience,
  // onStartPK would stop before its request.
  roomIdentifyProvider(ROOM).set('ROOM_OWNER')
})
afterEach(StateObject.reset)

const choose = (...uids: number[]) => uids.forEach((uid) => setting().onSelected(uid))

test('in a PK between two, a newly chosen user takes the place of the removed one', async () => {
  // Both places are taken when chloe is chosen, so she is refused.
  choose(ana, ben, chloe)
  expect(setting().state.uids).toEqual([ana, ben])
  // Choosing ana again removes her and leaves undefined, ben. Chloe then fills the first free
  // place and becomes red, with ben still blue.
  choose(ana, chloe)
  expect(setting().state.uids).toEqual([chloe, ben])
  expect(await setting().onStartPK()).toBe(true)
  expect(JSON.parse(peer.requests('/api/room/pk/begin')[0]!.body)).toEqual({
    roomId: ROOM,
    duration: 3,
    pkUserList: [
      { uid: chloe, identity: 1, micIndex: 2 },
      { uid: ben, identity: 2, micIndex: 1 },
    ],
  })
})

test('a user who leaves their seat is removed from the PK, and one who changes seats is not', async () => {
  // Comes before the choice, because changing the type clears the participants.
  setting().setPkType('multi')
  setting().onChooseAll()
  expect([setting().isChooseAll, setting().count]).toEqual([true, 3])
  await peer.as(ben, 'POST /api/room/mic/down', { roomId: ROOM, position: 1 })
  await peer.as(ana, 'POST /api/room/mic/up', { roomId: ROOM, position: 5 })
  // Loads the seats again, and the listener then drops ben, who has none. Ana is looked up by id,
  // so her move from seat 0 to 5 keeps her in.
  await roomMicDataListProvider(ROOM).refreshNow()
  expect(setting().state.uids).toEqual([ana, chloe])
  // Removes chloe and leaves only ana, too few to start, so no request is sent.
  choose(chloe)
  expect([setting().isChooseAll, await setting().onStartPK()]).toEqual([false, false])
  expect(peer.requests('/api/room/pk/begin')).toEqual([])
})
