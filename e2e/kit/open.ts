import { afterAll, afterEach, beforeEach, expect } from 'vitest'
import { startApp } from './app'
import { unsafePayments } from './unsafe_payments'

const app = await startApp()
beforeEach(app.peer.reset)
afterEach(async () => {
  await app.closeWindows()
  await fetch(app.peer.origin, { method: 'HEAD' }) // waits until the last requests of the windows have arrived
  expect(app.errors.splice(0)).toEqual([])
  const unsafe = unsafePayments(app.peer.requests())
  expect(unsafe, 'These buttons pay with one tap. They need `ref={ignoreStrayTaps}`').toEqual([])
})
afterAll(app.stop)

/**
 * Each test file that imports this has a separate peer. Example: `open('/main/level', { uid: 1001, language: 'ar' })`.
 */
export const { peer, open } = app
