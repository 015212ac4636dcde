// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FaceModel } from '#/model/room/face'
import { RoomMicModel, RoomMicOperateResp } from '#/model/room/room_mic'
import { overlay } from '#/overlay/overlay'
import { RoomApi } from '#/services/api/room_api'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { StateObject } from '#/state/state_object'
import { VomoPermissionManager } from '#/utils/phone/vomo_permission_manager'
import { RoomMicDataList, roomMicDataListProvider } from './room_mic_data_list'
import { roomMicSeatControllerProvider } from './room_mic_seat_controller'

const seats = (uid?: number) => [
  RoomMicModel.fromJson({
    position: 0,
    isLock: false,
    isMute: false,
    roomUserBaseDto: uid ? { userBase: { uid, nick: '', gender: 1 }, roomIdentity: 'ROOM_AUDIENCE' } : null,
  }),
]

beforeEach(() => {
  roomMicDataListProvider.override(
    class extends RoomMicDataList {
      override build() {
        return Promise.resolve(seats(7))
      }
    },
  )
})
afterEach(StateObject.reset)

test('a second tap sends no request, even while the user is being asked for the microphone', async () => {
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('77')
  const toast = vi.spyOn(overlay, 'toast')
  const upMic = vi.spyOn(RoomApi, 'upMic').mockResolvedValue(null)
  let allow = (_: boolean) => {}
  vi.spyOn(VomoPermissionManager, 'microphone').mockReturnValueOnce(
    new Promise((resolve) => {
      allow = resolve
    }),
  )
  const seat = roomMicSeatControllerProvider('77', 0)
  const taps = [seat.upMic(), seat.upMic()]
  expect(toast.mock.lastCall?.[0]).toBe('Going on the mic...')
  allow(true)
  await Promise.all(taps)
  expect(upMic).toHaveBeenCalledOnce()
  expect(seat.running.state).toEqual([])
})

test('taking a seat succeeds even if the seats can’t be reloaded afterwards', async () => {
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('77')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  vi.spyOn(console, 'error').mockReturnValue()
  const list = roomMicDataListProvider('77')
  list.listen()
  await list.future
  vi.spyOn(list, 'build').mockRejectedValue(new Error('No'))
  const data = new RoomMicOperateResp({ roomId: '77', uid: 5 })
  vi.spyOn(RoomApi, 'upMic').mockResolvedValue({ code: 200, message: '', data })
  await roomMicSeatControllerProvider('77', 0).upMic()
  expect(list.state.error).toBeDefined()
})

test('faces and gifts on a seat disappear when another user takes it', async () => {
  const seat = roomMicSeatControllerProvider('77', 0)
  seat.listen()
  const list = roomMicDataListProvider('77')
  await list.future
  seat.addFace('1', new FaceModel({ id: 1, type: 1, staticPic: '', dynamicPic: 'a.svga', sort: 0 }))
  seat.addGiftAnimation('b.svga')
  const playing = () => [seat.faceQueue, seat.giftQueue].map((queue) => queue.state.length)
  list.value = seats(7)
  expect(playing()).toEqual([1, 1])
  list.value = seats(8)
  expect(playing()).toEqual([0, 0])
})
