import { join } from 'node:path'
import { build } from 'vite'

const root = join(import.meta.dirname, '..')

/** Builds the pages that tests need, once for all tests. Every peer serves them under /e2e/. */
export default async function buildPages(): Promise<void> {
  await build({
    logLevel: 'error',
    define: { 'import.meta.env.WEB_HOST': '""' }, // the server is the peer that serves the page
    build: {
      outDir: join(root, 'dist'),
      emptyOutDir: false, // other tests may be running; `scripts/run.mjs` deletes old code
      copyPublicDir: false,
      assetsDir: 'e2e/code',
      rolldownOptions: {
        input: ['gallery', 'players', 'router', 'voice'].map((page) => join(root, page, 'index.html')),
      },
    },
  })
}
