import { setTimeout } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { ticket } from '../../peer/seal'
import { startPeer } from '../../peer/server'
import { startBrowser } from '../kit/chromium'
import type {} from './page'

/** A peer, and windows of users who hear each other, without any views. */
export async function startWindows() {
  const peer = await startPeer()
  const browser = await startBrowser()

  async function open(uid: number): Promise<Page> {
    const context = await browser.newContext()
    await context.addInitScript(
      ([uid, token]) => {
        localStorage.setItem('vomo.last_login_uid', uid)
        localStorage.setItem('vomo.protected.last_login_token', token)
      },
      [`${uid}`, ticket(uid, 'login')] as const,
    )
    const page = await context.newPage()
    page.setDefaultTimeout(15_000)
    await page.goto(`${peer.origin}/e2e/voice/index.html`)
    await page.waitForFunction(() => 'voice' in window)
    return page
  }

  /** Opens a window for each, all in one room. Somebody without a window sits there too, so that the channel stays open. */
  async function meet(roomId: string, ...uids: number[]): Promise<Page[]> {
    const pages = await Promise.all(uids.map(open))
    await Promise.all(pages.map((page) => page.evaluate((roomId) => window.voice.enter(roomId), roomId)))
    while (peer.listeners(`room:${roomId}`).length < uids.length) await setTimeout(10)
    await peer.as(1020, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
    await peer.as(1020, 'POST /api/room/mic/up', { roomId, position: 7 })
    return pages
  }

  async function reset(): Promise<void> {
    for (const context of browser.contexts()) await context.close()
    peer.reset()
  }

  return { peer, meet, reset, stop: () => Promise.all([browser.close(), peer.stop()]) }
}
