import { setTimeout } from 'node:timers/promises'
import type { BrowserContext, Page } from 'playwright-core'
import { createToken } from '../../peer/seal'
import { startPeer } from '../../peer/server'
import { startBrowser } from '../kit/chromium'
import type {} from './page'

/** Starts a peer, and opens windows of users who hear each other. The windows have no user interface. */
export async function startWindows() {
  const peer = await startPeer()
  const browser = await startBrowser()
  const contexts: BrowserContext[] = []
  /** Errors that pages have thrown and nothing has caught. */
  const errors: string[] = []

  async function open(uid: number, prepare?: (context: BrowserContext) => Promise<string>): Promise<Page> {
    const context = await browser.newContext()
    contexts.push(context)
    await context.addInitScript(
      ([uid, token]) => {
        localStorage.setItem('vomo.last_login_uid', uid)
        localStorage.setItem('vomo.protected.last_login_token', token)
      },
      [`${uid}`, createToken(uid, 'login')] as const,
    )
    const search = (await prepare?.(context)) ?? ''
    const page = await context.newPage()
    page.setDefaultTimeout(30_000)
    page.on('pageerror', ({ stack, message }) => errors.push(stack ?? message))
    await page.goto(`${peer.origin}/e2e/voice/index.html${search}`)
    await page.waitForFunction(() => 'voice' in window)
    return page
  }

  /** Opens a window for each user, all in one room. */
  async function enter(roomId: string, uids: number[], prepare?: Parameters<typeof open>[1]): Promise<Page[]> {
    const pages = await Promise.all(uids.map((uid) => open(uid, prepare)))
    const before = peer.listeners(`room:${roomId}`).length
    await Promise.all(pages.map((page) => page.evaluate((roomId) => window.voice.enter(roomId), roomId)))
    while (peer.listeners(`room:${roomId}`).length < before + uids.length) await setTimeout(10)
    return pages
  }

  /** Like `enter`, but another user without a window also takes a seat, so that the voice channel stays open. */
  async function meet(roomId: string, ...uids: number[]): Promise<Page[]> {
    const pages = await enter(roomId, uids)
    await sit(roomId)
    return pages
  }
  async function sit(roomId: string): Promise<void> {
    await peer.as(1020, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
    await peer.as(1020, 'POST /api/room/mic/up', { roomId, position: 7 })
  }

  async function reset(): Promise<void> {
    for (const context of contexts.splice(0)) await context.close()
    peer.reset()
  }

  return { peer, browser, errors, enter, sit, meet, reset, stop: () => Promise.all([browser.close(), peer.stop()]) }
}
