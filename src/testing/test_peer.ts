import { setMaxListeners } from 'node:events'
import { afterAll, beforeEach, vi } from 'vitest'
import { WebSocket } from 'ws'
import { Env, envProvider } from '#/config/env'
import { StateObject } from '#/state/state_object'
import { createToken } from '../../peer/seal'
import { startPeer } from '../../peer/server'
import '#/services/http/api_client'

setMaxListeners(0) // each running request adds a listener to the login's signal

/**
 * The server of this test file: a peer in the same process. The API client sends its requests there, signed in as Ana.
 */
export const peer = await startPeer()

class LocalEnv extends Env {
  override build() {
    return { ...super.build(), apiBaseUrl: `${peer.origin}/tesk` }
  }
}

/** Resets the state of the application, as after a restart, and signs in the user. With 0, nobody is signed in. */
export function signInAs(uid: number): void {
  StateObject.reset()
  envProvider.override(LocalEnv)
  localStorage.clear()
  if (!uid) return
  localStorage.setItem('vomo.last_login_uid', `${uid}`)
  localStorage.setItem('vomo.protected.last_login_token', createToken(uid, 'login'))
}

beforeEach(() => {
  vi.stubGlobal('WebSocket', WebSocket) // Node's own one can't dispatch the events of jsdom
  peer.reset()
  signInAs(1001)
})
afterAll(peer.stop)
