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

const peer = await startPeer()
vi.stubGlobal('WebSocket', WebSocket)

beforeEach(async () => {
  peer.reset()
  envProvider.override(
    class extends Env {
      override build() {
        return { ...super.build(), apiBaseUrl: `${peer.origin}/tesk` }
      }
    },
  )
  await SpUtil.setInt('last_login_uid', 1001)
  await protectedStorage.set('last_login_token', ticket(1001, 'login'))
})
afterEach(() => StateObject.reset())
afterAll(peer.stop)

test('enters', async () => {
  await roomManagerProvider().tryEnterRoom('502')
  expect(roomManagerProvider().currentRoomID).toBe('502')
  expect(router.fullPath).toBe('/main/voice-room')
  await vi.waitFor(() => expect(peer.listeners('room:502')).toEqual([1001]))
  await roomManagerProvider().leaveRoom()
  await vi.waitFor(() => expect(peer.listeners('room:502')).toEqual([]))
})
