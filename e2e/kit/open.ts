import { afterAll, afterEach, beforeEach, expect } from 'vitest'
import { startApp } from './app'

const app = await startApp()
beforeEach(app.peer.reset)
afterEach(async () => {
  await app.closeWindows()
  await fetch(app.peer.origin, { method: 'HEAD' }) // comes behind what the windows had still asked for
  expect(app.errors.splice(0)).toEqual([])
})
afterAll(app.stop)

/** For a test file: its own peer, and `open('/main/level', { uid: 1001, language: 'ar' })`. */
export const { peer, open } = app
