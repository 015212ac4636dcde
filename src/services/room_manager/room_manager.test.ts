// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { LoginResponse } from '#/model/login/login'
import { overlay } from '#/overlay/overlay'
import { wakeLock } from '#/platform/wake_lock'
import { router } from '#/router/app_router'
import { RoomApi } from '#/services/api/room_api'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import type { Step } from '../../../peer/respond'
import { createToken } from '../../../peer/seal'
import { room as roomOf, type Seat } from '../../../peer/world/room/rooms'
import { roomScreenSilentProvider } from './chat_area/room_screen_silent'
import * as dialog from './dialogs/vomo_voice_room_pwd_dialog'
import { functionGameControllerProvider } from './function_game/function_game_controller'
import { roomMicAreaStateControllerProvider } from './mic_area/room_mic_area_state_controller'
import { microphoneStatusProvider, roomMicDataListProvider } from './mic_area/room_mic_data_list'
import { roomIdentifyProvider } from './room_identify'
import { roomInfoDataProvider } from './room_info_data'
import { roomManagerProvider } from './room_manager'
import { agoraRtcManagerProvider } from './rtc/agora_rtc_manager'
import { ScriptedVoiceEngine } from './rtc/scripted_voice_engine'
import { voiceRoomControllerProvider } from './voice_room_controller'

const ME = 1001
const ROOMS = ['502', '503', '504', '505']
const LOCKED = '501'
const ownerOf = (roomId: string) => Number(roomId) + 501
/** Timers of the app run this many times faster than those of its server. */
const SPEED = 100
const PING_LIMIT = 35_000

vi.setConfig({ testTimeout: 60_000 })
const { setTimeout, setInterval, clearInterval } = globalThis
const intervals = new Set<unknown>()
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const room = () => roomManagerProvider().currentRoomID
const enter = (roomId: string) => roomManagerProvider().tryEnterRoom(roomId)
const mySeat = () => (room() ? roomMicDataListProvider(room()).mySeat : undefined)

let voice: ScriptedVoiceEngine
beforeEach(async () => {
  hasNetworkProvider() // created before the timers are replaced: its interval never ends, and isn't a leak
  // In each room, somebody is on a seat with an open microphone. Otherwise the app doesn't join the voice channel.
  for (const roomId of ROOMS) {
    await peer.as(ownerOf(roomId), 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
    await peer.as(ownerOf(roomId), 'POST /api/room/mic/up', { roomId, position: 1 })
  }
  voice = ScriptedVoiceEngine.install()
  agoraRtcManagerProvider().listen() // the main page keeps it alive, too
  vi.stubGlobal('navigator', { ...navigator, language: 'en-US', userAgent: 'Android', onLine: true })
  // The timeout for the server's pings isn't shortened. Otherwise the link would always break, and each reconnect would
  // repair other faults, so that the tests couldn't find them.
  const pace = (ms: number) => (ms === PING_LIMIT ? ms : ms / SPEED)
  vi.stubGlobal('setTimeout', (run: () => void, ms = 0, ...args: []) => setTimeout(run, pace(ms), ...args))
  vi.stubGlobal('requestAnimationFrame', setTimeout)
  vi.stubGlobal('setInterval', (run: () => void, ms = 0) => {
    const timer = setInterval(run, ms / SPEED)
    intervals.add(timer)
    return timer
  })
  vi.stubGlobal('clearInterval', (timer: NodeJS.Timeout) => {
    intervals.delete(timer)
    clearInterval(timer)
  })
})
afterEach(async () => {
  overlay.dismissAll({ force: true })
  await roomManagerProvider().leaveRoom()
  StateObject.reset()
  vi.unstubAllGlobals()
})

/** Waits until the server, the long link and the voice all agree with the app on which room the user is in. */
const agreement = () =>
  vi.waitFor(async () => {
    const isIn = (roomId: string) => peer.as<boolean>(ME, 'GET /api/room/exist_in_room', { roomId })
    const members = await Promise.all(ROOMS.map(isIn))
    const seats = await peer.as<Seat[]>(ME, 'GET /api/room/mic/list/info', { roomId: room() || ROOMS[0] })
    const seat = seats.find(({ roomUserBaseDto }) => roomUserBaseDto?.userBase.uid === ME)
    expect({
      server: ROOMS.filter((_, i) => members[i]).join(),
      link: ROOMS.filter((roomId) => peer.listeners(`room:${roomId}`).includes(ME)).join(),
      voice: voice.channel ?? '',
      isHeardIn: voice.isHeardIn ?? '',
    }).toEqual({ server: room(), link: room(), voice: room(), isHeardIn: seat && !seat.isMute ? room() : '' })
  }, 8000)

/**
 * Waits until the app has sent no request for the given time. After a minute, this also shows that no timer, listener
 * or subscription is left.
 */
const silence = (time = 60_000) =>
  vi.waitFor(async () => {
    const { length } = peer.requests()
    await sleep(time / SPEED)
    expect(peer.requests().slice(length)).toEqual([])
  }, 10_000)

test('a user enters a room, reopens its page, switches to another room, and leaves that', async () => {
  const keepScreenOn = vi.spyOn(wakeLock, 'set')
  await enter('502')
  expect([room(), router.fullPath]).toEqual(['502', '/main/voice-room'])
  await agreement()
  await vi.waitFor(() => expect(peer.requests('/api/room/mic/heartbeat').length).toBeGreaterThan(2), 3000)
  expect(peer.requests('/api/room/msg/push')).toHaveLength(1)

  router.back()
  await roomManagerProvider().enterRoomAgain()
  expect(router.fullPath).toBe('/main/voice-room')
  expect(peer.requests('/api/room/inRoom')).toHaveLength(1)

  const seat = { roomId: '502', position: 3 }
  await peer.as(ME, 'POST /api/room/mic/up', seat)
  await peer.as(ME, 'POST /api/room/mic/mute', seat)
  await vi.waitFor(() => expect(mySeat()?.isMute).toBe(true))
  await enter('503')
  expect(room()).toBe('503')
  await agreement()
  await vi.waitFor(() => expect(roomOf('502').seats[3]?.isMute).toBe(false)) // for the next user on it
  expect(keepScreenOn).toHaveBeenLastCalledWith(true)
  await roomManagerProvider().leaveRoom()
  expect(keepScreenOn).toHaveBeenLastCalledWith(false)
  expect([room(), router.fullPath]).toEqual(['', '/main'])
  await agreement()
  await silence()
})

test.each([
  [2, true],
  [8, false],
])('the open game %i is shown in place of the seats, if the room offers it (%s)', async (lobbyType, isShown) => {
  roomOf('502').lobby = { status: 0, lobbyType }
  functionGameControllerProvider('502').listen() // the room page keeps it alive, too
  await enter('502')
  await functionGameControllerProvider('502').offers(lobbyType, 2)
  expect(roomMicAreaStateControllerProvider().state.currentSelectState).toBe(isShown)
  const asked = peer.requests('/api/resource/function2').map(({ query }) => query)
  expect(asked.filter((query) => query === 'roomId=502')).toHaveLength(1) // big wins load another list
})

test('if the user taps several rooms quickly, they end up in the last one', async () => {
  peer.script('/api/room/inRoom', { delay: 20 })
  const first = enter('502')
  await vi.waitFor(() => expect(peer.requests('/api/room/inRoom')).toHaveLength(1))
  await Promise.all([first, ...['503', '502', '504'].map(enter)])
  expect(room()).toBe('504')
  await agreement()
  expect(peer.requests('/api/room/inRoom').map(({ body }) => JSON.parse(body).roomId)).toEqual(['502', '504'])
})

test.each([
  ['the next room', '503'],
  ['the same room again', '502'],
])('a room that doesn’t respond doesn’t keep the user from entering %s', async (_, next) => {
  peer.script('/api/room/inRoom "502"', { delay: 3000 })
  const first = enter('502')
  await vi.waitFor(() => expect(peer.requests('/api/room/inRoom')).toHaveLength(1))
  const start = Date.now()
  await Promise.all([roomManagerProvider().leaveRoom(), first, enter(next)])
  expect([room(), Date.now() - start < 2000]).toEqual([next, true])
  await agreement()
})

test('a room that the user leaves while it loads doesn’t open', async () => {
  vi.stubGlobal('setTimeout', setTimeout)
  peer.script('/api/room/mode/get', { delay: 300 })
  const entering = enter('502')
  await vi.waitFor(() => expect(room()).toBe('502'), 8000)
  await roomManagerProvider().leaveRoom()
  await entering
  expect([roomManagerProvider().state, router.fullPath]).not.toContain('/main/voice-room')
})

test('if the server says too late that the user has been removed from a room, they stay in the next one', async () => {
  await enter('502')
  await agreement()
  const questions = () => peer.requests('/api/room/exist_in_room').length
  const before = questions()
  peer.script('/api/room/exist_in_room', { data: false, delay: 300 })
  peer.cutLinks(ME)
  await vi.waitFor(() => expect(questions()).toBeGreaterThan(before), 8000)
  await enter('503')
  await sleep(400)
  expect(room()).toBe('503')
})

test('if the request to enter a room fails, the user sees a toast', async () => {
  peer.script('/api/room/inRoom', { lose: 'request' }, 3)
  await enter('502')
  expect(room()).toBe('')
  expect(overlay.state.toasts).toMatchObject([{ content: 'Network abnormality, please try again later' }])
})

test('a kicked-out user leaves the room at once, and sees the reason again when they try to come back', async () => {
  await enter('502')
  await agreement()
  await peer.as(1003, 'POST /api/room/kick/out', { roomId: '502', targetUid: ME, type: 2 })
  await vi.waitFor(() => expect(room()).toBe(''))
  await agreement()
  expect(overlay.state.dialogs).toMatchObject([{ label: 'Tips' }])
  overlay.dismissAll()
  await enter('502')
  expect(room()).toBe('')
  expect(overlay.state.dialogs).toMatchObject([{ label: 'Tips' }])
})

test.each([
  ['is removed while the room is opening', 300],
  ['enters a room on another phone', 0],
])('a user who %s leaves the room in this app, too', async (_, delay) => {
  vi.stubGlobal('setTimeout', setTimeout) // fast timers break the link, and its reconnect would hide a fault
  peer.script('/api/room/genGlobalToken', { delay }, 9)
  await enter('502')
  if (!delay) await agreement()
  await peer.as(ME, 'POST /api/room/inRoom', { roomId: '503', roomPasswd: '' })
  await vi.waitFor(() => expect(room()).toBe(''), 3000)
  expect(voice.channel).toBeUndefined()
})

test("a user stays in the room if the server can't say whether they are still in it", async () => {
  await enter('502')
  await agreement()
  const questions = () => peer.requests('/api/room/exist_in_room').length
  const before = questions()
  peer.script('/api/room/exist_in_room', { status: 503 }, 99)
  for (const count of [3, 6]) {
    peer.cutLinks(ME)
    await vi.waitFor(() => expect(questions() - before).toBeGreaterThanOrEqual(count), 8000)
  }
  expect(room()).toBe('502')
})

test('a user who comes back before the server has received the exit stays in the room', async () => {
  await enter('502')
  await agreement()
  peer.script('/api/room/outRoom', { lose: 'request' }, 3)
  await roomManagerProvider().leaveRoom()
  await enter('502')
  const exits = peer.requests('/api/room/outRoom')
  await sleep(20_000 / SPEED) // by now, the exit would have been sent again
  await agreement()
  expect(room()).toBe('502')
  expect(peer.requests('/api/room/outRoom')).toEqual(exits)
})

test('if a room refuses a user who comes back, a lost exit is sent again', async () => {
  await enter('502')
  await agreement()
  peer.script('/api/room/outRoom', { lose: 'request' }, 3)
  await roomManagerProvider().leaveRoom()
  peer.script('/api/room/inRoom', { code: 1000, message: 'Later' })
  await enter('502')
  expect(room()).toBe('')
  await agreement()
})

test('after a sign-in on another phone, the user is no longer heard from this one', async () => {
  const roomId = '505' // not used by other tests, since attempts to leave it continue after this test
  await enter(roomId)
  await agreement()
  await roomMicDataListProvider(roomId).upMicLeisureMic()
  await vi.waitFor(() => expect(voice.isHeardIn).toBe(roomId))
  for (const path of ['mic/heartbeat', 'outRoom']) peer.script(`/api/room/${path}`, { code: 8011, message: 'Bye' }, 99)
  await vi.waitFor(() => expect(overlay.state.dialogs).toHaveLength(1), 3000)
  expect([room(), voice.channel, voice.isRecording]).toEqual(['', undefined, false])
})

test.each(['joined', 'cut off early', 'cut off late'])('missed changes of a room are loaded (%s)', async (time) => {
  if (time === 'joined') {
    vi.stubGlobal('setTimeout', setTimeout)
    peer.script('/api/room/genGlobalToken', { delay: 300 }, 9)
  }
  if (time === 'cut off early') peer.setLinks('refused')
  await enter('502')
  if (time === 'cut off late') {
    await agreement()
    peer.setLinks('refused')
    peer.cutLinks(ME)
  }
  const [roomId, targetUid] = ['502', ME]
  const owner = ownerOf(roomId)
  await peer.as(owner, 'POST /api/room/manager/add', { roomId, targetUid })
  await peer.as(owner, 'POST /api/room/manager/silence', { roomId, targetUid, type: 1 })
  await peer.as(owner, 'POST /api/room/update/info', { roomId, title: 'Jazz' })
  await peer.as(owner, 'POST /api/room/mic/down', { roomId, position: 1 })
  peer.setLinks('open')
  await vi.waitFor(() => {
    expect(roomIdentifyProvider(roomId).value).toBe('ROOM_MANAGER')
    expect(roomScreenSilentProvider(roomId).state).toBeGreaterThan(0)
    expect(roomInfoDataProvider(roomId).value?.detailInfo.title).toBe('Jazz')
    expect(roomMicDataListProvider(roomId).onMicList).toEqual([])
  }, 5000)
})

test('two quick taps send the password once, and a banned user with the right password sees the reason', async () => {
  const ask = vi.spyOn(dialog, 'askRoomPassword').mockImplementation(() => {})
  await enter(LOCKED)
  const [tryPassword] = ask.mock.lastCall!
  expect(await Promise.all([tryPassword('1111'), tryPassword('1111')])).toEqual([false, false])
  expect(peer.requests('/api/room/inRoom')).toHaveLength(2)
  await peer.as(1002, 'POST /api/room/kick/out', { roomId: LOCKED, targetUid: ME, type: 2 })
  expect(await tryPassword('1234')).toBe(true)
  expect(overlay.state.dialogs).toMatchObject([{ label: 'Tips' }])
})

test.each(['is in', 'enters'])('signing out also leaves a room that the user %s', async (state) => {
  if (state === 'enters') peer.script('/api/room/inRoom', { delay: 5 })
  const entering = enter('502')
  if (state === 'is in') {
    await entering
    await agreement()
    await silence(8000)
  }
  await AuthenticationController.logout()
  expect(peer.requests().at(-1)?.path).toBe('/oauth2/logout')
  await agreement()
  await silence()
})

test('after a sign-in on another phone, the user stays in the room there', async () => {
  await enter('502')
  await agreement()
  void roomManagerProvider().yieldRoom()
  await AuthenticationController.logout()
  expect([roomManagerProvider().currentRoomID, peer.requests('/api/room/outRoom')]).toEqual(['', []])
})

test('if the exit is lost before a sign-out, it is sent after the next sign-in', async () => {
  await enter('502')
  await agreement()
  peer.script('/api/room/outRoom', { lose: 'request' }, 3)
  await AuthenticationController.logout()
  await sleep(5000 / SPEED)
  await AuthenticationController.enter({ uid: ME, token: createToken(ME, 'login') } as LoginResponse)
  await agreement()
})

test('after any lost requests and connections, app, server and voice agree on where the user is and is heard', async () => {
  const any = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)]!
  const lossOf = (...paths: string[]) => {
    const losses = [{ lose: 'request' }, { lose: 'reply' }, { delay: 5 }, { delay: 30 }, { status: 503, code: 103 }]
    peer.script(any(paths), any(losses) as Step)
  }
  const atMySeat = (ask: (roomId: string, position: number) => unknown) => {
    const seat = mySeat()
    return seat && ask(room(), seat.position)
  }
  const asOwner = (what: string) => () =>
    atMySeat((roomId, position) => peer.as(ownerOf(roomId), what, { roomId, position, targetUid: ME }))
  const sit = () => room() && roomMicDataListProvider(room()).upMicLeisureMic()
  const moves = [() => enter(any([...ROOMS, LOCKED])), () => enter(any(ROOMS)), () => roomManagerProvider().leaveRoom()]
  const seats = [
    ...[
      sit,
      sit,
      sit,
      () => atMySeat(RoomApi.unMuteMic),
      () => atMySeat(RoomApi.muteMic),
      () => atMySeat(RoomApi.downMic),
    ],
    ...['POST /api/room/mic/mute', 'POST /api/room/mic/kick/down'].map(asOwner),
  ]
  const faults = [
    () => lossOf('/api/room/inRoom', '/api/room/outRoom', '/api/room/mode/get', '/api/room/mic/list/info'),
    () => lossOf('/api/room/mic/up', '/api/room/mic/down', '/api/room/mic/mute', '/api/room/mic/unmute'),
    () => lossOf('/token/long-link', '/api/room/genGlobalToken', 'connect', 'room:502', 'room:503'),
    () => peer.cutLinks(ME),
    () => peer.setLinks(any(['refused', 'open'])),
    () => (voice.joins = [any(['fail', 'hang'])]),
    () => voice.channel && voice.lose(),
    () => (voice.refusals = 1),
  ]
  const steps: (() => unknown)[] = [...moves, ...seats, ...seats, ...faults]
  const leaks = new Set<string>()
  const watch = setInterval(() => {
    const { isHeardIn, isRecording } = voice
    if (isRecording && !mySeat()) leaks.add('recorded without a seat')
    if (isHeardIn === undefined) return
    if (isHeardIn !== room()) leaks.add('heard in a room that he has left')
    else if (microphoneStatusProvider(room()).state === 'muted') leaks.add('heard while the screen says muted')
  })
  for (let round = 0; round < 15; round++) {
    const running: unknown[] = []
    for (let i = 0; i < 20; i++) {
      running.push(any(steps)())
      await sleep(any([0, 5, 20, 60]))
    }
    peer.setLinks('open')
    await Promise.all(running)
    await agreement()
  }
  clearInterval(watch)
  expect([...leaks]).toEqual([])
  peer.script('/api/room/outRoom', { lose: 'request' }, 5)
  await roomManagerProvider().leaveRoom()
  await agreement()
  await silence()
  expect(ROOMS.filter((id) => voiceRoomControllerProvider.existing(id))).toEqual([])
  expect([voice.isRecording, intervals.size]).toEqual([false, 0])
})
