// Measures how much time our HTTP client adds to a request, compared with a plain `fetch` with the same headers.
import { createServer } from 'vite'
import { startBrowser } from '../e2e/kit/chromium'
import { applications } from '../peer/peer'
import { startPeer } from '../peer/server'

process.env.WEB_HOST = (await startPeer()).origin
const server = await createServer({ logLevel: 'error', server: { port: 0, hmr: false } })
await server.listen()
const address = server.resolvedUrls!.local[0]!
applications.push(new URL(address).origin)
const page = await (await startBrowser()).newPage()
await page.goto(`${address}package.json`) // any file of this server will do
const [ours, bare] = await page.evaluate<number[]>(`import('/bench/pages/http.ts').then(({ measure }) => measure())`)
console.log(`http: our client adds ${(ours! - bare!).toFixed(2)} ms to a request of ${bare!.toFixed(2)} ms (goal: 0.3)`)
process.exit()
