// Measures how soon a push of the server changes a state object, and how many pushes a slow phone can handle.
import { createServer } from 'vite'
import { startBrowser } from '../e2e/kit/chromium'
import { applications } from '../peer/peer'
import { createToken } from '../peer/seal'
import { startPeer } from '../peer/server'

const peer = await startPeer()
process.env.WEB_HOST = peer.origin
const server = await createServer({ logLevel: 'error', server: { port: 0, hmr: false } })
await server.listen()
const address = server.resolvedUrls!.local[0]!
applications.push(new URL(address).origin)
const page = await (await startBrowser()).newPage()
await page.addInitScript(
  (token) => {
    localStorage.setItem('vomo.last_login_uid', '1001')
    localStorage.setItem('vomo.protected.last_login_token', token)
  },
  createToken(1001, 'login'),
)
await page.goto(`${address}package.json`) // any file of this server will do
const inPage = <T>(code: string) => page.evaluate<T>(`import('/bench/pages/link.ts').then((link) => ${code})`)

const seats = { micListInfo: await peer.as(1001, 'GET /api/room/mic/list/info', { roomId: '502' }) }
const now = () => performance.timeOrigin + performance.now()
const chat = () => peer.push('room:502', 'RoomScreenMessageEvent', { msg: `${now()}`, event: 'RoomScreenMessageEvent' })
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!

type Count = Record<'arrived' | 'frames', number> & { lags: number[] }
const count = () => inPage<Count>('link.count()')

async function lag(): Promise<string> {
  await count()
  for (let i = 0; i < 300; i++) {
    chat()
    await sleep(10)
  }
  return median((await count()).lags).toFixed(1)
}
await inPage('link.hearBare()')
const bare = await lag()
await inPage('link.stop()')
await inPage('link.hear()')
console.log(
  `link: a push changes its object after ${await lag()} ms (goal: 5), and reaches a plain client after ${bare} ms`,
)

/**
 * Sends pushes at this rate for three seconds, every fifth with all seats. Returns the frames that the page drew per second,
 * or 0 if a chat line got lost. Of several pushes with seats, the page reads only the latest.
 */
async function framesAt(rate: number): Promise<number> {
  await count()
  const start = now()
  let lines = 0
  for (let sent = 0; now() - start < 3000; await sleep(1))
    for (; sent < ((now() - start) * rate) / 1000; sent++)
      if (sent % 5) {
        chat()
        lines++
      } else peer.push('room:502', 'RoomMicUpdateEvent', seats)
  const { arrived, frames } = await count()
  return arrived < 0.99 * lines ? 0 : (1000 * frames) / (now() - start)
}
await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
let [rate, frames] = [0, await framesAt(1)]
const idle = frames
for (const next of [250, 500, 1000, 2000, 4000]) {
  const drawn = Math.max(await framesAt(next), await framesAt(next)) // other programs may disturb one of them
  if (drawn < 0.97 * idle) break
  ;[rate, frames] = [next, drawn]
}
console.log(
  `link: ${rate} pushes per second reach their objects at ${frames.toFixed()} frames per second, on a CPU slowed down 4 times (goal: 500 at 60)`,
)
process.exit()
