import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { BrowserContext } from 'playwright-core'
import { build, preview } from 'vite'
import type { stage } from './page'

declare global {
  interface Window {
    stage: typeof stage
  }
}

/** Builds the page for trying out effects, and serves it. */
export async function serveStage() {
  const outDir = await mkdtemp(join(tmpdir(), 'players-'))
  const input = join(import.meta.dirname, 'index.html')
  await build({ logLevel: 'error', build: { outDir, rolldownOptions: { input } } })
  const server = await preview({ logLevel: 'error', build: { outDir }, preview: { port: 0 } })

  /** With the demo gifts of the peer under /demo. */
  async function open(context: BrowserContext) {
    await context.route('**/demo/**', (route) =>
      route.fulfill({ path: join('peer/files', new URL(route.request().url()).pathname) }),
    )
    const page = await context.newPage()
    await page.goto(`${server.resolvedUrls!.local[0]}e2e/players/index.html`)
    await page.waitForFunction(() => window.stage)
    return page
  }
  return { open, stop: () => Promise.all([server.close(), rm(outDir, { recursive: true })]) }
}
