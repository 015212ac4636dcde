// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { RoomUserTopInfo } from '#/model/room/room_info'
import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomMicSeatControllerProvider } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { roomUserRankListProvider } from '#/services/room_manager/room_audience'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { peer } from '#/testing/test_peer'
import { roomMsgProvider } from './room_msg'
import { sayHello } from './say_hello'

const [ana, ben, owner] = [1001, 1002, 1003]
const roomId = '502'
const invitation = '@Ana Come on the mic and chat with me'

test.each([
  { hears: 'Ben from the seat', present: [ben, owner], seated: [ben, owner] },
  { hears: `Ben: ${invitation}`, present: [ben, owner], seated: [owner] },
  { hears: `Ben: ${invitation}`, present: [ben], seated: [ben], isPlaying: true },
  { hears: 'Chloe from the seat', present: [owner], seated: [owner] },
  { hears: "Chloe: I'm here, welcome @Ana into the room", present: [owner], seated: [] },
  { hears: 'nobody', present: [], seated: [] },
  { hears: 'nobody', present: [owner], seated: [owner], from: ana },
  { hears: 'Ben from the seat', present: [ben, owner], seated: [ben, owner], isCrowded: true },
  { hears: 'Chloe from the seat', present: [ben, owner], seated: [owner], isCrowded: true },
])('a user who enters is welcomed by $hears', async ({ hears, present, seated, isPlaying, isCrowded, from = ben }) => {
  for (const uid of [ana, ...present]) await peer.as(uid, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  for (const [position, uid] of seated.entries()) await peer.as(uid, 'POST /api/room/mic/up', { roomId, position })
  const loaded = [myUserInfoProvider(), roomInfoDataProvider(roomId), roomMicDataListProvider(roomId)]
  const seats = [0, 1].map((position) => roomMicSeatControllerProvider(roomId, position))
  for (const object of [...loaded, ...seats, roomMsgProvider(roomId), roomMicAreaStateControllerProvider()])
    object.listen()
  await Promise.all(loaded.map((object) => object.future as Promise<unknown>))
  roomMicAreaStateControllerProvider().set(isPlaying ? 1 : 0, 1)

  if (isCrowded)
    roomUserRankListProvider(roomId).editInfo(new RoomUserTopInfo({ audienceCount: 5000, roomAudience: [] }))
  await sayHello(roomId, from)
  if (isCrowded) expect(peer.requests('/api/room/list/audience')).toEqual([])
  const bubbles = seats.filter(({ state }) => state.isNeedShowWelcome)
  expect([
    ...bubbles.map(({ state }) => `${state.roomUserBaseDto?.userBase.nick} from the seat`),
    ...roomMsgProvider(roomId).state.map(({ from, msg }) => `${from?.nick}: ${msg}`),
  ]).toEqual(hears === 'nobody' ? [] : [hears])
})
