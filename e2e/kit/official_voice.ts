import type { Browser, BrowserContext } from 'playwright-core'
import { createVoiceMixer } from '../../peer/services/voice_mixer'
import { type VoiceMixer, VoiceService } from '../../peer/services/voice_service'

const headers = { 'access-control-allow-origin': '*', 'access-control-allow-headers': '*' }

/** Plays the servers of the official voice package. `join` makes a window use the package, and connect to them. */
export async function startVoiceService(browser: Browser, origin: string) {
  const page = await browser.newPage()
  await page.goto(`${origin}/policy.html`)
  const mixer = await page.evaluateHandle(createVoiceMixer)
  const call = (method: keyof VoiceMixer) =>
    ((...given: never[]) =>
      mixer.evaluate((mixer, [method, given]) => (mixer[method] as Function)(...given), [
        method,
        given,
      ] as const)) as never
  const service = new VoiceService({ open: call('open'), connect: call('connect'), connectLines: call('connectLines') })

  async function join(context: BrowserContext): Promise<string> {
    await context.route(/^https:/, async (route) => {
      const request = route.request()
      const asksForServer = request.method() === 'POST' && request.url().includes('/transpond/webrtc')
      const answer = asksForServer ? service.choose(request.postData()!) : Promise.resolve({})
      await answer.then((json) => route.fulfill({ headers, json })).catch(() => {}) // the window may be closed already
    })
    await context.routeWebSocket(/^wss:/, (socket) => {
      const hear = service.connect({ send: (text) => socket.send(text), close: () => void socket.close() })
      socket.onMessage((text) => hear(`${text}`).catch(() => {}))
    })
    return '?official'
  }
  return { service, join }
}
