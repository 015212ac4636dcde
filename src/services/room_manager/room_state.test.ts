// @vitest-environment jsdom

import { expect, test, vi } from 'vitest'
import { splitMention } from '#/model/room/mention'
import { RoomScreenMsg } from '#/model/room/room_chat'
import { RoomUpdateInfoMsg } from '#/model/room/room_push'
import { RoomApi } from '#/services/api/room_api'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { AsyncStateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { SpUtil } from '#/utils/sp_util'
import { wait } from '#/utils/wait'
import type { Seat } from '../../../peer/world/room/rooms'
import { bigWinOnEntryProvider } from './big_win/game_alert_big_win_controller'
import { roomChatDraftProvider, roomMsgProvider } from './chat_area/room_msg'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import { functionGameControllerProvider } from './function_game/function_game_controller'
import { luckyBagListProvider } from './lucky_bag/lucky_bag_list'
import { roomLuckyWheelProvider } from './lucky_wheel/room_lucky_wheel'
import { roomMicAreaStateControllerProvider } from './mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from './mic_area/room_mic_data_list'
import { ownRoomStatusProvider } from './own_room_status'
import { pkDataProvider } from './pk/pk_data'
import { roomRocketControllerProvider } from './rocket/room_rocket_controller'
import { roomAdminListProvider, roomUserListProvider } from './room_audience'
import { roomIdentifyProvider } from './room_identify'
import { roomInfoDataProvider } from './room_info_data'
import { voiceRoomControllerProvider } from './voice_room_controller'

const ROOM = '502'

test("a push without a background doesn't change the background of the room", async () => {
  const info = roomInfoDataProvider(ROOM)
  info.listen()
  await info.future
  const room = { id: ROOM, uid: 1003, roomNo: 1, avatar: '', title: 'Jazz', type: 1, valid: true, roomDesc: 'Late' }
  const rest = { manageMax: 1, createTime: 0, updateTime: 0, isLock: true, lockPasswd: 'x', quickWelcomeStr: 'Hi' }
  const change = (more: object) =>
    info.updateRoomInfo(RoomUpdateInfoMsg.fromJson({ event: '', room: { ...room, ...rest, recType: 0, ...more } }))
  change({ backgroundUrl: 'night.webp' })
  change({ title: 'Blues' })
  expect(info.value?.detailInfo).toMatchObject({
    title: 'Blues',
    roomLock: true,
    roomPasswd: 'x',
    quickWelcomeStr: 'Hi',
    backgroundUrl: 'night.webp',
  })
})

test('a change of the lock that arrives late doesn’t bring back an old title', async () => {
  const path = '/api/room/update/info'
  const save = (settings: object) => peer.as(1001, `POST ${path}`, { roomId: '500', ...settings })
  const info = roomInfoDataProvider('500')
  info.listen()
  await info.future
  peer.script(path, { delay: 30_000, lose: 'request' })
  void info.saveRoomInfoEdit({ roomLock: true, roomPasswd: 'x' }).catch(() => {})
  await vi.waitFor(() => expect(peer.requests(path)).toHaveLength(1))
  await save({ title: 'Jazz' })
  await save(JSON.parse(peer.requests(path)[0]!.body))
  expect((await RoomApi.getRoomInfo('500'))?.detailInfo).toMatchObject({ title: 'Jazz', roomLock: true })
})

test('a gift that arrives during a reload changes only the gift value, not the new title', async () => {
  const info = roomInfoDataProvider(ROOM)
  info.listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  const known = (await info.future)!
  peer.script('/api/room/get/info', {
    delay: 100,
    data: { roomInfoDTO: { ...known.detailInfo.toJSON(), title: 'Swing' } },
  })
  info.refresh()
  await vi.waitFor(() => expect(info.state.isLoading).toBe(true))
  info.updateRoomGiftWeekVal(77)
  await info.future
  expect(info.value?.detailInfo).toMatchObject({ title: 'Swing', roomGiftWeekVal: 77 })
})

test('the old data is kept after a failed reload', async () => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
  await peer.as(1003, 'POST /api/room/manager/add', { roomId: ROOM, targetUid: 1001 })
  const lists = [roomInfoDataProvider, roomUserListProvider, roomAdminListProvider].map((provider) => provider(ROOM))
  for (const list of lists) list.listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  const known = await Promise.all(lists.map((list) => list.future))
  expect(known.flat()).toHaveLength(3)
  for (const path of ['get/info', 'list/audience', 'manager/get/info'])
    peer.script(`/api/room/${path}`, { code: 1000, message: 'broken' })
  const asked = () => peer.requests('/api/room/manager/get/info').length
  const before = asked()
  for (const list of lists) list.invalidate()
  await vi.waitFor(() => expect(asked()).toBe(before + 1))
  await Promise.allSettled(lists.map((list) => list.future))
  expect(lists.map((list) => list.value)).toEqual(known)
})

test.each([
  ['/api/room/pk/info', pkDataProvider],
  ['/api/wheel/getLuckyWheelDetail', roomLuckyWheelProvider],
  ['/api/rocket/room/schedule/hasActiveRocket', roomRocketControllerProvider],
  ['/api/redPacket/list', luckyBagListProvider],
  ['/api/resource/function2', functionGameControllerProvider],
  ['/api/room/mic/list/info', roomMicDataListProvider],
  ['/api/room/user/get', ownRoomStatusProvider],
  ['/gameBigWin/getGameBigWinShow', bigWinOnEntryProvider],
] as const)('data from %s is loaded later if the server fails when the user enters', async (path, provider) => {
  const failures = vi.spyOn(console, 'error').mockReturnValue()
  longLinkRoomIdHandlerProvider(ROOM).listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  peer.script(path, { status: 503 }, 3)
  const object: AsyncStateObject<unknown> = provider(ROOM)
  object.listen()
  await vi.waitFor(() => expect(object.state.error).toBeDefined(), 5000)
  AsyncStateObject.retryFailed(() => true)
  await object.future
  expect(object.state.error).toBeUndefined()
  failures.mockRestore()
})

test.each(['push', 'reply'])('a seat that can’t be parsed keeps its position in a %s', async (way) => {
  for (const [uid, position] of [
    [1002, 1],
    [1004, 3],
  ] as const) {
    await peer.as(uid, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
    await peer.as(uid, 'POST /api/room/mic/up', { roomId: ROOM, position })
  }
  const data = await peer.as<Seat[]>(1001, 'GET /api/room/mic/list/info', { roomId: ROOM })
  Object.assign(data[1]!.roomUserBaseDto!.userBase, { userStatus: 'unheard-of' })
  const seats = roomMicDataListProvider(ROOM)
  seats.listen()
  if (way === 'reply') peer.script('/api/room/mic/list/info', { data }, 2)
  else {
    await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
    await seats.future
    peer.push(`room:${ROOM}`, 'RoomMicUpdateEvent', { micListInfo: data })
  }
  await vi.waitFor(() => expect(seats.value?.[1]?.isLock).toBe(true))
  expect(seats.value?.map(({ position }) => position)).toEqual([0, 1, 2, 3, 4, 5, 6, 7])
  expect(seats.onMicList.map(({ position }) => position)).toEqual([3])
})

test('a game that is opened while the list of games can’t be loaded is shown once the list has loaded', async () => {
  const failures = vi.spyOn(console, 'error').mockReturnValue()
  const games = functionGameControllerProvider(ROOM)
  peer.script('/api/resource/function2', { status: 503 }, 9)
  const leave = voiceRoomControllerProvider(ROOM).listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  peer.push(`room:${ROOM}`, 'RoomLobbyStatusEvent', { status: 1, lobbyType: 2 })
  await vi.waitFor(() => expect(games.state).toMatchObject({ isLoading: false, error: expect.anything() }), 9000)
  peer.reset()
  AsyncStateObject.retryFailed(() => true)
  await vi.waitFor(() => expect(roomMicAreaStateControllerProvider().state.currentSelectState).toBe(true), 5000)
  leave()
  failures.mockRestore()
})

test("data that isn't urgent is requested only once, after the room's channel is subscribed", async () => {
  const room = '504'
  for (const provider of [roomAdminListProvider, roomLuckyWheelProvider]) provider(room).listen()
  const asked = () =>
    ['/api/room/manager/get/info', '/api/wheel/getLuckyWheelDetail'].map(
      (path) => peer.requests(path).filter((request) => JSON.stringify(request).includes(room)).length,
    )
  await vi.waitFor(() => expect(asked()).toEqual([1, 1]))
  expect(longLinkRoomIdHandlerProvider(room).state).toBe(true)
  await roomLuckyWheelProvider(room).future
  expect(asked()).toEqual([1, 1])
})

test('the list of users stays up to date even if they come and go faster than the server responds', async () => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
  const users = roomUserListProvider(ROOM)
  const sizes = new Set<number | undefined>()
  const close = users.listen(({ value }) => sizes.add(value?.length))
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  peer.script('/api/room/list/audience', { delay: 300 }, 20)
  for (let uid = 1002; uid <= 1021; uid++) {
    await peer.as(uid, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
    await wait(100)
  }
  expect(sizes.size).toBeGreaterThan(1)
  expect(peer.requests('/api/room/list/audience').length).toBeLessThan(8)
  await vi.waitFor(() => expect(users.value).toHaveLength(21), 4000)
  close()
})

test('while users come and go, a long list of them is loaded less often than a short one', async () => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
  const [me] = await RoomApi.getRoomAudienceList(ROOM)
  const load = vi.spyOn(RoomApi, 'getRoomAudienceList')
  const countLoads = async (room: string, size: number) => {
    load.mockClear().mockResolvedValue(Array(size).fill(me))
    const close = roomUserListProvider(room).listen()
    await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(room).state).toBe(true))
    for (let i = 0; i < 30; i++) {
      peer.push(`room:${room}`, 'RoomAudienceUpdateEvent', {})
      await wait(50)
    }
    close()
    return load.mock.calls.length
  }
  expect(await countLoads('503', 1000)).toBeLessThan(await countLoads('504', 10))
  load.mockRestore()
})

test('if a room has no data after 5 seconds, it is requested again', async () => {
  peer.setLinks('refused') // a new connection would also request it again
  vi.useFakeTimers()
  const load = vi.spyOn(RoomApi, 'getRoomInfo').mockResolvedValue(null)
  const info = roomInfoDataProvider('503')
  const release = info.listen()
  await vi.advanceTimersByTimeAsync(6000)
  expect(load).toHaveBeenCalledTimes(2)
  load.mockRestore()
  vi.useRealTimers()
  info.refresh()
  expect((await info.future)?.detailInfo.roomId).toBe('503')
  release()
})

test.each([
  ['owner', 'ROOM_OWNER'],
  ['audience', 'ROOM_AUDIENCE'],
  ['manager', 'ROOM_MANAGER'],
  ['anything', 'ROOM_MANAGER'],
])("the stored role %s is read as %s, and setting the same role doesn't call listeners", async (stored, role) => {
  await SpUtil.setString('identity', stored)
  const identify = roomIdentifyProvider(ROOM)
  expect(await identify.future).toBe(role)
  const hear = vi.fn()
  identify.listen(hear)
  identify.set(identify.value!)
  expect(hear).not.toHaveBeenCalled()
})

test('a user without a uid is not a manager', async () => {
  const admins = roomAdminListProvider(ROOM)
  await admins.future
  expect([0, null, undefined].map((uid) => admins.isAdmin(uid))).toEqual([false, false, false])
})

test('the chat keeps the latest 100 messages, and replaces a message with the same id', () => {
  const chat = roomMsgProvider(ROOM)
  chat.listen()
  const message = (id: number, status = 0) =>
    new RoomScreenMsg({ msg: '', event: '', msgID: `${id}`, status, data: null })
  for (let id = 0; id < 101; id++) chat.addMsg(message(id))
  chat.addMsg(message(99)) // pushed again after a lost connection
  chat.changeStatus(message(50, 2))
  chat.changeStatus(message(0, 2))
  expect(chat.state.map(({ msgID }) => Number(msgID))).toEqual(Array.from({ length: 100 }, (_, i) => 100 - i))
  expect(chat.state.filter(({ status }) => status)).toMatchObject([{ msgID: '50' }])
  for (const [isBeingRead, length] of [
    [true, 101],
    [false, 100],
  ] as const) {
    chat.isBeingRead = isBeingRead
    chat.addMsg(message(200 + length))
    expect(chat.state).toHaveLength(length)
  }
})

test('a welcome mentions the user even if their name contains markup', async () => {
  const nick = 'A "b" </user_nike> c'
  roomMsgProvider(ROOM).sendWelcomeMsg({ nick, uid: 1002 })
  await vi.waitFor(() => expect(peer.requests('/api/room/msg/push')).toHaveLength(1))
  const { data } = JSON.parse(peer.requests('/api/room/msg/push')[0]!.body)
  expect(splitMention(data)).toEqual({
    before: '',
    nick,
    uid: 1002,
    after: expect.stringMatching(/^ (Welc|Come|Hello)/),
  })
})

test('a refused text is put back in front of what the user has typed since', async () => {
  const draft = roomChatDraftProvider(ROOM)
  draft.listen()
  draft.state = ' Hello @Ben '
  peer.script('/api/room/msg/push', { code: 1000, message: 'Not now' })
  const refused = draft.send({ nick: 'Ben', uid: 1002 })
  expect(draft.state).toBe('')
  draft.state = 'and Ana'
  await refused
  expect(draft.state).toBe('Hello @Ben and Ana')
  await draft.send()
  expect(draft.state).toBe('')
})

test('a silence ends by itself at its end time, even if that is years away', () => {
  vi.useFakeTimers()
  const silent = roomScreenSilentProvider(ROOM)
  silent.listen()
  const now = Date.now()
  for (const [end, isOver] of [
    [now + 3e11, false],
    [now + 1000, true],
    [Math.ceil(now / 1000), true],
    [now - 1000, true],
  ] as const) {
    silent.setSilent(end)
    vi.advanceTimersByTime(2000)
    expect(silent.state === 0).toBe(isOver)
  }
  vi.useRealTimers()
})

test("a new manager of a locked room gets its password and later ones, although pushes don't contain it", async () => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: ROOM, roomPasswd: '' })
  const info = roomInfoDataProvider(ROOM)
  info.listen()
  const leave = voiceRoomControllerProvider(ROOM).listen()
  await vi.waitFor(() => expect(longLinkRoomIdHandlerProvider(ROOM).state).toBe(true))
  const lock = (roomPasswd: string) =>
    peer.as(1003, 'POST /api/room/update/info', { roomId: ROOM, roomLock: true, roomPasswd })
  const known = () => info.value?.detailInfo
  await lock('first')
  await vi.waitFor(() => expect(known()).toMatchObject({ roomLock: true, roomPasswd: '' }))
  await peer.as(1003, 'POST /api/room/manager/add', { roomId: ROOM, targetUid: 1001 })
  await vi.waitFor(() => expect(known()).toMatchObject({ roomPasswd: 'first' }))
  await lock('second')
  await vi.waitFor(() => expect(known()).toMatchObject({ roomPasswd: 'second' }))
  leave()
})
