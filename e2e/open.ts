import { afterAll, afterEach, beforeEach } from 'vitest'
import { startApp } from './app'

const app = await startApp()
beforeEach(app.peer.reset)
afterEach(app.closeWindows)
afterAll(app.stop)

/** For a test file: its own peer, and `open('/main/level', { uid: 1001, language: 'ar' })`. */
export const { peer, open } = app
