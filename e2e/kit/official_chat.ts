import type { Page } from 'playwright-core'
import { startChatService } from '../../peer/services/chat_service'

/** Plays the server of the official chat package. `connectPage` makes a page connect to it. */
export async function startOfficialChat() {
  const service = await startChatService()
  async function connectPage(page: Page) {
    // The package opens its socket in a worker, which Playwright can't intercept.
    await page.addInitScript((origin) => {
      const construct = (Worker: new (...given: unknown[]) => Worker, [url, ...more]: unknown[]) => {
        if (!`${url}`.startsWith('blob:')) return new Worker(url, ...more)
        const original = new XMLHttpRequest()
        original.open('GET', `${url}`, false)
        original.send()
        const code = `
          self.WebSocket = class extends WebSocket {
            constructor(url) { super(url.replace(/^wss:..[^/]+/, '${origin}')) }
          };
          ${original.responseText}`
        return new Worker(URL.createObjectURL(new Blob([code], { type: 'text/javascript' })), ...more)
      }
      window.Worker = new Proxy(Worker, { construct })
    }, service.origin)
    await page.route(/^https:/, (route) => route.fulfill({ headers: { 'access-control-allow-origin': '*' }, json: {} }))
  }
  return { connectPage, cut: service.cut, stop: service.stop }
}
