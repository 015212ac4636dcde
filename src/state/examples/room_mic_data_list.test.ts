import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { MeModel } from '../../model/me/me_model'
import { RoomMicModel, RoomMicOperateResp } from '../../model/room/room_mic'
import { StateObject } from '../state_object'
import * as neighbours from './neighbours'
import { roomMicDataListProvider, selfOnMicStatusProvider, voiceRoomOnMicUserListProvider } from './room_mic_data_list'

vi.mock('./neighbours', async (original) => ({ ...(await original<typeof neighbours>()), showCenterToast: vi.fn() }))
const { Logger, RoomApi, VomoPermissionManager, showCenterToast } = neighbours

const me = 5
let calls: unknown[][] = []
const getRoomMicList = vi.spyOn(RoomApi, 'getRoomMicList')

function seat(position: number, uid?: number, { isMute = false, isLock = false, roomIdentity = 'ROOM_AUDIENCE' } = {}) {
  return RoomMicModel.fromJson({
    position,
    isLock,
    isMute,
    roomUserBaseDto: uid ? { userBase: { uid, nick: '', gender: 1 }, roomIdentity } : null,
  })
}

beforeEach(() => {
  vi.useFakeTimers()
  calls = []
  getRoomMicList.mockReset().mockResolvedValue([])
  neighbours.authenticationUIDProvider().value = me
  neighbours.myUserInfoProvider.override(
    class extends neighbours.MyUserInfo {
      override build() {
        return { userBaseInfo: { uid: me } } as MeModel
      }
    },
  )
  neighbours.agoraChannelLifecycleControllerProvider.override(
    class extends neighbours.AgoraChannelLifecycleController {
      override async onMicListChanged(seats: readonly RoomMicModel[], source: string) {
        calls.push([source, seats.length])
      }
      override async onInitialMicListLoadFailed() {
        calls.push(['failed'])
      }
    },
  )
  neighbours.agoraRtcManagerProvider.override(
    class extends neighbours.AgoraRtcManager {
      override async publish(position: number) {
        calls.push(['publish', position])
      }
      override async stopPublish() {
        calls.push(['stopPublish'])
      }
    },
  )
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
})

const someSeats = [seat(0, 7), seat(1)]
test.each([
  { name: 'the third answer', answers: [[], [], someSeats], after: 1150, positions: [0, 1], told: ['initial', 2] },
  {
    name: 'four free seats after three empty answers',
    answers: [],
    after: 1150,
    positions: [0, 1, 2, 3],
    told: ['failed'],
  },
])('first load: $name', async ({ answers, after, positions, told }) => {
  for (const answer of answers) getRoomMicList.mockResolvedValueOnce(answer)
  const list = roomMicDataListProvider('77')
  await vi.advanceTimersByTimeAsync(after - 1)
  expect(list.state).toEqual({ isLoading: true })
  await vi.advanceTimersByTimeAsync(1)
  expect(list.value?.map((seat) => seat.position)).toEqual(positions)
  expect(getRoomMicList).toHaveBeenCalledTimes(3)
  expect(calls).toEqual([told])
})

test('a first load that fails is logged and leaves no seats', async () => {
  const logged = vi.spyOn(Logger, 'network').mockReturnValue()
  const error = new Error('unreadable')
  getRoomMicList.mockRejectedValueOnce(error)
  expect(await roomMicDataListProvider('77').future).toEqual([])
  expect(logged).toHaveBeenCalledWith('api_request_failed', 'RoomMicDataList.build error: roomID=77', error)
  expect(calls).toEqual([['failed']])
})

async function loaded(...seats: RoomMicModel[]) {
  getRoomMicList.mockResolvedValueOnce(seats)
  const list = roomMicDataListProvider('77')
  list.listen()
  await list.future
  calls = []
  return list
}

test('a new layout keeps the seats that are there until others come', async () => {
  const list = await loaded(...someSeats)
  vi.spyOn(RoomApi, 'roomMicAdjust').mockResolvedValue(true)
  expect(await list.micAdjust(2)).toBe(true)
  expect(list.state).toEqual({ isLoading: true, value: someSeats })
  await vi.advanceTimersByTimeAsync(1150)
  expect(list.state).toEqual({ value: someSeats })
  expect(calls).toEqual([['initial_previous', 2]])
})

test('a push replaces the seats, and the server decides on the own microphone', async () => {
  const list = await loaded(...someSeats)
  const isOnMic = selfOnMicStatusProvider('77')
  const mute = neighbours.selfSettingRoomMicMuteStatusProvider('77')
  for (const held of [isOnMic, mute, voiceRoomOnMicUserListProvider('77')]) held.listen()
  list.refresh([], 'long_link')
  expect(isOnMic.value).toBe(false)
  list.refresh([seat(0), seat(1, me, { isMute: true })], 'long_link')
  expect(calls).toEqual([['long_link', 2]])
  expect(voiceRoomOnMicUserListProvider('77').state.map((seat) => seat.position)).toEqual([1])
  expect([isOnMic.value, mute.value]).toEqual([true, true])
})

test('the seats are loaded again 5 s after the last own action; without a seat the user stops publishing', async () => {
  const list = await loaded(...someSeats)
  getRoomMicList.mockClear().mockResolvedValue(someSeats)
  await vi.advanceTimersByTimeAsync(3000)
  list.checkMicStatusTicker()
  await vi.advanceTimersByTimeAsync(4999)
  expect(getRoomMicList).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(getRoomMicList).toHaveBeenCalledOnce()
  expect(calls).toEqual([['api_refresh', 2], ['stopPublish']])
})

test.each([
  { name: 'seated already', seats: [seat(0, me), seat(1)], result: true, position: undefined, toasts: 0 },
  {
    name: 'nothing free',
    seats: [seat(0, 7), seat(1, 0, { isLock: true })],
    result: false,
    position: undefined,
    toasts: 1,
  },
  {
    name: 'a free seat',
    seats: [seat(0, 7), seat(1, 0, { isLock: true }), seat(2)],
    result: true,
    position: 2,
    toasts: 0,
  },
])('takes a free seat: $name', async ({ seats, result, position, toasts }) => {
  const list = await loaded(...seats)
  vi.mocked(showCenterToast).mockReset()
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  const upMic = vi
    .spyOn(RoomApi, 'upMic')
    .mockReset()
    .mockResolvedValue({ data: new RoomMicOperateResp({ roomId: '77', uid: me }) })
  expect(await list.upMicLeisureMic()).toBe(result)
  expect(upMic.mock.calls).toEqual(position === undefined ? [] : [['77', position]])
  expect(calls).toEqual(position === undefined ? [] : [['publish', position]])
  expect(showCenterToast).toHaveBeenCalledTimes(toasts)
})

test('the owner is found before a manager', async () => {
  const list = await loaded(
    seat(0, 7),
    seat(1, 8, { roomIdentity: 'ROOM_MANAGER' }),
    seat(2, 9, { roomIdentity: 'ROOM_OWNER' }),
  )
  expect(list.findOwnerOrManagerOnMic()?.position).toBe(2)
  expect(list.findMicById(undefined)).toBeUndefined()
})
