import { afterAll, afterEach, beforeEach, expect } from 'vitest'
import { startApp } from './app'

const app = await startApp()
beforeEach(app.peer.reset)
afterEach(async () => {
  await app.closeWindows()
  await fetch(app.peer.origin, { method: 'HEAD' }) // waits until the last requests of the windows have arrived
  expect(app.errors.splice(0)).toEqual([])
})
afterAll(app.stop)

/**
 * Each test file that imports this has a separate peer. Example: `open('/main/level', { uid: 1001, language: 'ar' })`.
 */
export const { peer, open } = app
