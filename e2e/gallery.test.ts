import { readdirSync } from 'node:fs'
import type { Browser } from 'playwright-core'
import { createServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBrowser } from './chromium'

let server: ViteDevServer
let browser: Browser

beforeAll(async () => {
  server = await createServer({ logLevel: 'error', server: { port: 0 } })
  await server.listen()
  browser = await startBrowser()
})
afterAll(async () => {
  await browser.close()
  await server.close()
})

const sections = readdirSync(new URL('gallery/sections', import.meta.url)).map((file) => file.replace('.tsx', ''))

test.each(sections)('the gallery shows its %s in both reading directions', async (section) => {
  for (const language of ['en', 'ar']) {
    const page = await browser.newPage({ viewport: { width: 375, height: 812 }, hasTouch: true })
    const errors: string[] = []
    page.on('pageerror', (error) => errors.push(`${error}`))
    page.on('console', (message) => message.type() === 'error' && errors.push(message.text()))
    await page.goto(`${server.resolvedUrls!.local[0]}e2e/gallery/index.html?section=${section}&language=${language}`)
    await page.locator('section').last().waitFor()
    await page.waitForLoadState('networkidle')
    expect(errors).toEqual([])
    await page.close()
  }
})
