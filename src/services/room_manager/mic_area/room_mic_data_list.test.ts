// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MeModel } from '#/model/me/me_model'
import { RoomMicModel, RoomMicOperateResp } from '#/model/room/room_mic'
import { overlay } from '#/overlay/overlay'
import { RoomApi } from '#/services/api/room_api'
import { account } from '#/services/api/user/account'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AuthenticationUID, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { StateObject } from '#/state/state_object'
import { VomoPermissionManager } from '#/utils/phone/vomo_permission_manager'
import { wait } from '#/utils/wait'
import { roomMicDataListProvider, selfOnMicStatusProvider, voiceRoomOnMicUserListProvider } from './room_mic_data_list'

const me = 5
const getRoomMicList = vi.spyOn(RoomApi, 'getRoomMicList')
const counts = { followingNum: 0, followerNum: 0, visitorNum: 0, receiveGiftValue: 0 }
vi.spyOn(account, 'getMyUserInfo').mockResolvedValue(
  MeModel.fromJson({ ...counts, userBaseInfo: { uid: me, nick: 'Me', gender: 1 } }),
)

function seat(position: number, uid?: number, { isMute = false, isLock = false, roomIdentity = 'ROOM_AUDIENCE' } = {}) {
  return RoomMicModel.fromJson({
    position,
    isLock,
    isMute,
    roomUserBaseDto: uid ? { userBase: { uid, nick: '', gender: 1 }, roomIdentity } : null,
  })
}

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
  authenticationUIDProvider.override(
    class extends AuthenticationUID {
      override async build() {
        return me
      }
    },
  )
  await authenticationUIDProvider().future
  getRoomMicList.mockReset().mockResolvedValue([])
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const someSeats = [seat(0, 7), seat(1)]
test.each([
  { name: 'the third response contains seats', answers: [[], [], someSeats], positions: [0, 1] },
  { name: 'three empty responses: four free seats', answers: [], positions: [0, 1, 2, 3] },
])('first load: $name', async ({ answers, positions }) => {
  for (const answer of answers) getRoomMicList.mockResolvedValueOnce(answer)
  const list = roomMicDataListProvider('77')
  await vi.advanceTimersByTimeAsync(1149)
  expect(list.state).toEqual({ isLoading: true })
  await vi.advanceTimersByTimeAsync(1)
  expect(list.value?.map((seat) => seat.position)).toEqual(positions)
  expect(getRoomMicList).toHaveBeenCalledTimes(3)
})

async function loaded(...seats: RoomMicModel[]) {
  getRoomMicList.mockResolvedValueOnce(seats)
  const list = roomMicDataListProvider('77')
  list.listen()
  await list.future
  return list
}

test('after a change of the layout, the old seats are shown until the new ones have loaded', async () => {
  const list = await loaded(...someSeats)
  vi.spyOn(RoomApi, 'roomMicAdjust').mockResolvedValue(true)
  expect(await list.micAdjust(2)).toBe(true)
  expect(list.state).toEqual({ isLoading: true, value: someSeats })
  await vi.advanceTimersByTimeAsync(1150)
  expect(list.state).toMatchObject({ value: someSeats, isLoading: false })
})

test('a push updates the seats, unless it has none', async () => {
  const list = await loaded(...someSeats)
  const isOnMic = selfOnMicStatusProvider('77')
  for (const held of [isOnMic, voiceRoomOnMicUserListProvider('77')]) held.listen()
  list.refresh([]) // ignored, since every room has seats
  expect([list.value, isOnMic.value]).toEqual([someSeats, false])
  list.refresh([seat(0), seat(1, me)])
  expect(isOnMic.value).toBe(true)
  expect(voiceRoomOnMicUserListProvider('77').state.map((seat) => seat.position)).toEqual([1])
})

test('if a user on a seat changes their name, the seats are loaded again', async () => {
  const list = await loaded(seat(0, me))
  getRoomMicList.mockResolvedValueOnce([seat(0, me), seat(1)])
  const user = await myUserInfoProvider().future
  myUserInfoProvider().value = user.copyWith({ userBaseInfo: user.userBaseInfo.copyWith({ nick: 'I' }) })
  await vi.advanceTimersByTimeAsync(0)
  expect(list.value).toHaveLength(2)
})

test('the seats are loaded again 5 seconds after the last action of the user', async () => {
  const list = await loaded(...someSeats)
  getRoomMicList.mockResolvedValue([seat(0), seat(1)])
  await vi.advanceTimersByTimeAsync(3000)
  list.invalidate()
  await vi.advanceTimersByTimeAsync(0)
  getRoomMicList.mockClear()
  await vi.advanceTimersByTimeAsync(4999)
  expect(getRoomMicList).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(getRoomMicList).toHaveBeenCalledOnce()
})

test.each(['a push', 'an own action'])('a response is ignored if its request was sent before %s', async (news) => {
  const list = await loaded(...someSeats)
  let answer!: (seats: RoomMicModel[]) => void
  getRoomMicList.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const reload = list.refreshNow()
  const latest = [seat(0, 7), seat(1, me)]
  getRoomMicList.mockResolvedValueOnce(latest)
  if (news === 'a push') list.refresh(latest)
  else list.invalidate()
  await vi.advanceTimersByTimeAsync(0)
  answer([seat(0), seat(1)])
  await reload
  expect(list.value).toEqual(latest)
})

test.each([
  { name: 'the user has one already', seats: [seat(0, me), seat(1)], result: true, position: undefined, toasts: 0 },
  {
    name: 'none is free',
    seats: [seat(0, 7), seat(1, 0, { isLock: true })],
    result: false,
    position: undefined,
    toasts: 1,
  },
  {
    name: 'one is free',
    seats: [seat(0, 7), seat(1, 0, { isLock: true }), seat(2)],
    result: true,
    position: 2,
    toasts: 0,
  },
  { name: 'the user has left the room', seats: [seat(0)], result: false, position: undefined, toasts: 0, room: '' },
])('taking the first free seat: $name', async ({ seats, result, position, toasts, room = '77' }) => {
  const list = await loaded(...seats)
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue(room)
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  const toast = vi.spyOn(overlay, 'toast').mockReset()
  const upMic = vi
    .spyOn(RoomApi, 'upMic')
    .mockReset()
    .mockResolvedValue({ code: 200, message: '', data: new RoomMicOperateResp({ roomId: '77', uid: me }) })
  expect(await list.upMicLeisureMic()).toBe(result)
  expect(upMic.mock.calls).toEqual(position === undefined ? [] : [['77', position]])
  expect(toast).toHaveBeenCalledTimes(toasts)
})

test.each([
  ['the next seat if somebody else was faster', [seat(0, 7), seat(1)], [0, 1], true],
  ['no other seat if they have one in spite of the error', [seat(0, 7), seat(1, me), seat(2)], [0], true],
  ['no seat if the first one is refused although it is free', [seat(0), seat(1)], [0], false],
])('the user takes %s', async (_, seats, positions, result) => {
  const list = await loaded(seat(0), seat(1))
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('77')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  getRoomMicList.mockResolvedValue(seats)
  const upMic = vi.spyOn(RoomApi, 'upMic').mockReset()
  upMic.mockResolvedValueOnce({ code: 400, message: '', data: null })
  upMic.mockResolvedValueOnce({ code: 200, message: '', data: new RoomMicOperateResp({ roomId: '77', uid: me }) })
  expect(await list.upMicLeisureMic()).toBe(result)
  expect(upMic.mock.calls).toEqual(positions.map((position) => ['77', position]))
})

test('the user takes a seat while the seats are loading, and the next one if somebody else was faster', async () => {
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('77')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  getRoomMicList.mockImplementation(() => wait(10).then(() => seats))
  let seats = [seat(0), seat(1)]
  const list = roomMicDataListProvider('77')
  list.listen()
  const upMic = vi.spyOn(RoomApi, 'upMic').mockReset()
  upMic.mockImplementation(async (_, position) => {
    if (position) return { code: 200, message: '', data: new RoomMicOperateResp({ roomId: '77', uid: me }) }
    seats = [seat(0, 7), seat(1)]
    setTimeout(() => list.refresh([seat(0), seat(1)]), 5) // a push from before the refusal
    return { code: 400, message: '', data: null }
  })
  const result = list.upMicLeisureMic()
  await vi.advanceTimersByTimeAsync(100)
  expect(await result).toBe(true)
})

test.each([
  ['the first seat, although it is locked', [seat(0, 0, { isLock: true }), seat(1)], [0]],
  ['another one if somebody has taken that', [seat(0, 7), seat(1)], [1]],
  ['none if they have taken one themselves', [seat(0), seat(1, me)], []],
])('after the owner has allowed the microphone, they get %s', async (_, seats, positions) => {
  const list = await loaded(seat(0), seat(1))
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('77')
  vi.spyOn(VomoPermissionManager, 'microphone').mockImplementation(async () => {
    list.refresh(seats)
    return true
  })
  const data = new RoomMicOperateResp({ roomId: '77', uid: me })
  const upMic = vi.spyOn(RoomApi, 'upMic').mockReset().mockResolvedValue({ code: 200, message: '', data })
  await list.ownerAutoUpMic()
  expect(upMic.mock.calls).toEqual(positions.map((position) => ['77', position]))
})

test('a user who has got the seat sees no error, even if the response was lost', async () => {
  const list = await loaded(seat(0))
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('77')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  vi.spyOn(RoomApi, 'upMic').mockReset().mockResolvedValue(null)
  getRoomMicList.mockResolvedValue([seat(0, me)])
  expect(await list.upMic(0)).toBe(true)
})

test('the owner is preferred to a manager', async () => {
  const list = await loaded(
    seat(0, 7),
    seat(1, 8, { roomIdentity: 'ROOM_MANAGER' }),
    seat(2, 9, { roomIdentity: 'ROOM_OWNER' }),
  )
  expect(list.findOwnerOrManagerOnMic()?.position).toBe(2)
  expect(list.findMicById(undefined)).toBeUndefined()
})
