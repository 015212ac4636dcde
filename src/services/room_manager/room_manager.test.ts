// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { overlay } from '../../overlay/overlay'
import * as dialog from '../../pages/room/voice_room/vomo_voice_room_pwd_dialog'
import { router } from '../../router/app_router'
import { StateObject } from '../../state/state_object'
import { peer } from '../api/with_peer'
import { AuthenticationController } from '../state_manager/authentication_controller'
import { roomManagerProvider } from './room_manager'
import { ScriptedVoiceEngine } from './rtc/scripted_voice_engine'
import { voiceRoomControllerProvider } from './voice_room_controller'

const ME = 1001
const ROOMS = ['502', '503', '504', '505']
const LOCKED = '501'
/** For the application, time runs this much faster than for its server. */
const SPEED = 100

vi.setConfig({ testTimeout: 60_000 })
const { setTimeout, setInterval } = globalThis
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const room = () => roomManagerProvider().currentRoomID
const enter = (roomId: string) => roomManagerProvider().tryEnterRoom(roomId)

let voice: ScriptedVoiceEngine
beforeEach(async () => {
  // The voice joins where somebody can be heard.
  for (const [i, roomId] of ROOMS.entries()) {
    await peer.as(1010 + i, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
    await peer.as(1010 + i, 'POST /api/room/mic/up', { roomId, position: 1 })
  }
  voice = ScriptedVoiceEngine.install()
  vi.stubGlobal('WebSocket', WebSocket)
  vi.stubGlobal('navigator', { ...navigator, language: 'en-US', userAgent: 'Android', onLine: true })
  vi.stubGlobal('setTimeout', (run: () => void, ms = 0, ...args: []) => setTimeout(run, ms / SPEED, ...args))
  vi.stubGlobal('setInterval', (run: () => void, ms = 0, ...args: []) => setInterval(run, ms / SPEED, ...args))
})
afterEach(async () => {
  overlay.dismissAll({ force: true })
  await roomManagerProvider().leaveRoom()
  StateObject.reset()
  vi.unstubAllGlobals()
})

/** Waits until the server, the long link and the voice have the user where he sees himself. */
const agreement = () =>
  vi.waitFor(async () => {
    const isIn = (roomId: string) => peer.as<boolean>(ME, 'GET /api/room/exist_in_room', { roomId })
    const members = await Promise.all(ROOMS.map(isIn))
    expect({
      server: ROOMS.filter((_, i) => members[i]).join(),
      link: ROOMS.filter((roomId) => peer.listeners(`room:${roomId}`).includes(ME)).join(),
      voice: voice.channel ?? '',
    }).toEqual({ server: room(), link: room(), voice: room() })
  }, 8000)

/** For a minute, nobody asks the server for anything: no timer, listener or subscription is left. */
const silence = () =>
  vi.waitFor(async () => {
    const { length } = peer.requests()
    await sleep(60_000 / SPEED)
    expect(peer.requests().slice(length)).toEqual([])
  }, 10_000)

test('a user enters, is shown the same room again, switches and leaves', async () => {
  await enter('502')
  expect([room(), router.fullPath]).toEqual(['502', '/main/voice-room'])
  await agreement()
  await vi.waitFor(() => expect(peer.requests('/api/room/mic/heartbeat').length).toBeGreaterThan(2), 3000)
  expect(peer.requests('/api/room/msg/push')).toHaveLength(1)

  router.back()
  await roomManagerProvider().enterRoomAgain()
  expect(router.fullPath).toBe('/main/voice-room')
  expect(peer.requests('/api/room/inRoom')).toHaveLength(1)

  await enter('503')
  expect(room()).toBe('503')
  await agreement()
  await roomManagerProvider().leaveRoom()
  expect([room(), router.fullPath]).toEqual(['', '/main'])
  await agreement()
  await silence()
})

test('of several taps the last one wins', async () => {
  peer.script('/api/room/inRoom', { delay: 50 })
  const first = enter('502')
  await vi.waitFor(() => expect(peer.requests('/api/room/inRoom')).toHaveLength(1))
  await Promise.all([first, ...['503', '502', '504'].map(enter)])
  expect(room()).toBe('504')
  await agreement()
  expect(peer.requests('/api/room/inRoom').map(({ body }) => JSON.parse(body).roomId)).toEqual(['502', '504'])
})

test('a kicked-out user leaves at once, and learns it when he tries to come back', async () => {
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
  ['has lost his place while the room opened', 300],
  ['goes on another phone', 0],
])('who %s is out here, too', async (_, delay) => {
  vi.stubGlobal('setTimeout', setTimeout) // else the link breaks all the time, which uncovers everything
  peer.script('/api/room/genGlobalToken', { delay }, 9)
  await enter('502')
  if (!delay) await agreement()
  await peer.as(ME, 'POST /api/room/inRoom', { roomId: '503', roomPasswd: '' })
  await vi.waitFor(() => expect(room()).toBe(''), 3000)
  expect(voice.channel).toBeUndefined()
})

test('a password is sent once a try, and a user who may not come in learns it there', async () => {
  const ask = vi.spyOn(dialog, 'askRoomPassword').mockImplementation(() => {})
  await enter(LOCKED)
  const [tryPassword] = ask.mock.lastCall!
  expect(await Promise.all([tryPassword('1111'), tryPassword('1111')])).toEqual([false, false])
  expect(peer.requests('/api/room/inRoom')).toHaveLength(2)
  await peer.as(1002, 'POST /api/room/kick/out', { roomId: LOCKED, targetUid: ME, type: 2 })
  expect(await tryPassword('1234')).toBe(true)
  expect(overlay.state.dialogs).toMatchObject([{ label: 'Tips' }])
})

test.each(['is in', 'enters'])('a user who signs out leaves the room that he %s', async (state) => {
  if (state === 'enters') peer.script('/api/room/inRoom', { delay: 5 })
  const entering = enter('502')
  if (state === 'is in') {
    await entering
    await agreement()
  }
  await AuthenticationController.logout()
  expect(peer.requests().at(-1)?.path).toBe('/oauth2/logout')
  await agreement()
  await silence()
})

test('whatever gets lost, all agree in the end about where the user is', async () => {
  const any = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)]!
  const losses = [{ lose: 'request' }, { lose: 'reply' }, { delay: 5 }, { delay: 30 }] as const
  const busy = { status: 503 }
  const refusal = { code: 103 }
  const steps: (() => unknown)[] = [
    () => enter(any([...ROOMS, LOCKED])),
    () => enter(any(ROOMS)),
    () => roomManagerProvider().leaveRoom(),
    () => peer.script(any(['/api/room/inRoom', '/api/room/outRoom', '/token/long-link']), any([...losses, busy])),
    () => peer.script(`/api/room/${any(['genGlobalToken', 'mode/get', 'mic/list/info'])}`, any([...losses, busy])),
    () => peer.script(any(['connect', 'room:502', 'room:503']), any([...losses, refusal])),
    () => peer.cutLinks(ME),
    () => peer.setLinks(any(['refused', 'open'])),
    () => sleep(any([0, 1, 5, 20])),
  ]
  for (let round = 0; round < 15; round++) {
    const running: unknown[] = []
    for (let i = 0; i < 20; i++) {
      running.push(any(steps)())
      if (i % 3 === 0) await running.at(-1)
    }
    peer.setLinks('open')
    await Promise.all(running)
    await agreement()
  }
  await roomManagerProvider().leaveRoom()
  await agreement()
  await silence()
  expect(ROOMS.filter((id) => voiceRoomControllerProvider.existing(id))).toEqual([])
})
