// @vitest-environment jsdom
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { ticket } from '../../../peer/seal'
import { startPeer } from '../../../peer/server'
import { Env, envProvider } from '../../config/env'
import { protectedStorage } from '../../platform/storage'
import { router } from '../../router/app_router'
import { StateObject } from '../../state/state_object'
import { SpUtil } from '../../utils/sp_util'
import { roomManagerProvider } from './room_manager'
import { ScriptedVoiceEngine } from './rtc/scripted_voice_engine'
import { voiceRoomControllerProvider } from './voice_room_controller'

const ME = 1001
const ROOMS = ['502', '503', '504', '505']
const LOCKED = '501'
/** For the application, time runs this much faster than for its server. */
const SPEED = 50

const { setTimeout, setInterval } = globalThis
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
vi.stubGlobal('WebSocket', WebSocket)
const peer = await startPeer()
const room = () => roomManagerProvider().currentRoomID

let voice: ScriptedVoiceEngine
beforeEach(async () => {
  peer.reset()
  for (const [i, roomId] of ROOMS.entries()) {
    await peer.as(1010 + i, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
    await peer.as(1010 + i, 'POST /api/room/mic/up', { roomId, position: 1 })
  }
  voice = ScriptedVoiceEngine.install()
  vi.stubGlobal('navigator', { ...navigator, language: 'en-US', userAgent: 'Android', onLine: true })
  vi.stubGlobal('setTimeout', (run: () => void, ms = 0, ...args: []) => setTimeout(run, ms / SPEED, ...args))
  vi.stubGlobal('setInterval', (run: () => void, ms = 0, ...args: []) => setInterval(run, ms / SPEED, ...args))
  envProvider.override(
    class extends Env {
      override build() {
        return { ...super.build(), apiBaseUrl: `${peer.origin}/tesk` }
      }
    },
  )
  await SpUtil.setInt('last_login_uid', ME)
  await protectedStorage.set('last_login_token', ticket(ME, 'login'))
})
afterEach(async () => {
  await roomManagerProvider().leaveRoom()
  StateObject.reset()
})
afterAll(peer.stop)

/** Where the server, the long link and the voice have the user. */
async function traces() {
  const isIn = (roomId: string) => peer.as<boolean>(ME, 'GET /api/room/exist_in_room', { roomId })
  const members = await Promise.all(ROOMS.map(isIn))
  return {
    server: ROOMS.filter((_, i) => members[i]).join(),
    link: ROOMS.filter((roomId) => peer.listeners(`room:${roomId}`).includes(ME)).join(),
    voice: voice.channel ?? '',
  }
}
/** Waits until all agree with what the user sees. */
const agreement = () =>
  vi.waitFor(async () => expect(await traces()).toEqual({ server: room(), link: room(), voice: room() }), 2000)

test('a user enters, is shown the same room again, switches and leaves', async () => {
  const manager = roomManagerProvider()
  await manager.tryEnterRoom('502')
  expect([room(), router.fullPath]).toEqual(['502', '/main/voice-room'])
  await agreement()
  await vi.waitFor(() => expect(peer.requests('/api/room/msg/push')).toHaveLength(1))

  router.back()
  await manager.enterRoomAgain()
  expect(router.fullPath).toBe('/main/voice-room')
  expect(peer.requests('/api/room/inRoom')).toHaveLength(1)

  await manager.tryEnterRoom('503')
  expect(room()).toBe('503')
  await agreement()
  await manager.leaveRoom()
  expect([room(), router.fullPath]).toEqual(['', '/main'])
  await agreement()
})

test('whatever gets lost, all agree in the end about where the user is', async () => {
  const manager = roomManagerProvider()
  const any = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)]!
  const losses = [{ lose: 'request' }, { lose: 'reply' }, { delay: 5 }, { delay: 30 }] as const
  const busy = { status: 503 }
  const refusal = { code: 103 }
  const enter = () => manager.tryEnterRoom(any([...ROOMS, LOCKED]))
  const steps: (() => unknown)[] = [
    enter,
    enter,
    () => manager.leaveRoom(),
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

  await manager.leaveRoom()
  await agreement()
  // For a minute, nobody asks the server for anything: no timer, listener or subscription is left.
  await vi.waitFor(async () => {
    const { length } = peer.requests()
    await sleep(60_000 / SPEED)
    expect(peer.requests().slice(length)).toEqual([])
  }, 10_000)
  expect(ROOMS.filter((id) => voiceRoomControllerProvider.existing(id))).toEqual([])
}, 60_000)
