import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { type AddressInfo, createServer } from 'node:net'
import type { BrowserWindow } from './browser_window'
import { find, startDisplay } from './display'

export const isWebKitThere = Boolean(find('WebKitWebDriver') && find('Xvfb'))

const options = {
  args: [
    '--automation',
    '--geometry=375x860',
    '--autoplay-policy=allow',
    '--features=+AllowWebGLInWorkers', // on by default in Safari 17 and later
  ],
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0)
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  server.close()
  await once(server, 'close')
  return port
}

/** Starts WebKit, the engine of Safari, and controls it by WebDriver. */
export async function startWebKit(): Promise<BrowserWindow> {
  const display = await startDisplay()
  const port = await freePort()
  const isRoot = process.getuid?.() === 0
  const env = { ...display.env, ...(isRoot && { WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1' }) }
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], { stdio: 'ignore', env })

  const ask = async (method: string, path: string, body?: object) => {
    const reply = await fetch(`http://127.0.0.1:${port}${path}`, {
      method,
      ...(body && { body: JSON.stringify(body) }),
    })
    const { value } = (await reply.json()) as { value: never }
    if (!reply.ok) throw new Error(JSON.stringify(value))
    return value
  }
  while (!(await ask('GET', '/status').catch(() => false))) await new Promise((next) => setTimeout(next, 50))
  const capabilities = { alwaysMatch: { 'webkitgtk:browserOptions': options } }
  const { sessionId } = (await ask('POST', '/session', { capabilities })) as { sessionId: string }
  const session = `/session/${sessionId}`
  return {
    visit: (url) => ask('POST', `${session}/url`, { url }),
    run: (script, ...args) =>
      ask('POST', `${session}/execute/sync`, { script: `return (${script})(...arguments)`, args }),
    async stop() {
      await ask('DELETE', session)
      driver.kill()
      display.stop()
    },
  }
}
