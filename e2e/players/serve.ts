import type { BrowserContext } from 'playwright-core'
import { startPeer } from '../../peer/server'
import type { stage } from './page'

declare global {
  interface Window {
    stage: typeof stage
  }
}

/** Starts a peer. `open` opens the page on which tests show effects. */
export async function serveStage() {
  const peer = await startPeer()
  async function open(context: BrowserContext) {
    const page = await context.newPage()
    await page.goto(`${peer.origin}/e2e/players/index.html`)
    await page.waitForFunction(() => window.stage)
    return page
  }
  return { open, stop: peer.stop }
}
