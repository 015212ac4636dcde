import { setMaxListeners } from 'node:events'
import { afterAll, beforeEach, vi } from 'vitest'
import { WebSocket } from 'ws'
import { Env, envProvider } from '#/config/env'
import { StateObject } from '#/state/state_object'
import { ticket } from '../../peer/seal'
import { startPeer } from '../../peer/server'
import '#/services/http/api_client'

setMaxListeners(0) // each running request listens to the end of the login

/** For a test file under jsdom: the API asks a peer of its own, as Ana. */
export const peer = await startPeer()

class LocalEnv extends Env {
  override build() {
    return { ...super.build(), apiBaseUrl: `${peer.origin}/tesk` }
  }
}

/** With 0 the application starts anew without a login. */
export function signInAs(uid: number): void {
  StateObject.reset()
  envProvider.override(LocalEnv)
  localStorage.clear()
  if (!uid) return
  localStorage.setItem('vomo.last_login_uid', `${uid}`)
  localStorage.setItem('vomo.protected.last_login_token', ticket(uid, 'login'))
}

beforeEach(() => {
  vi.stubGlobal('WebSocket', WebSocket) // that of Node doesn't take jsdom's events
  peer.reset()
  signInAs(1001)
})
afterAll(peer.stop)
