// Measures how a list of 1,000 rooms scrolls on a CPU slowed down 4 times, and the size of all shared widgets.
import { readdirSync } from 'node:fs'
import { resolve } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import { build, type Rolldown } from 'vite'
import { startBrowser } from '../e2e/kit/chromium'
import buildPages from '../e2e/kit/pages'
import { startPeer } from '../peer/server'

async function scroll(): Promise<string> {
  await buildPages()
  const peer = await startPeer()
  const browser = await startBrowser()
  const page = await browser.newPage({ viewport: { width: 375, height: 812 }, hasTouch: true, deviceScaleFactor: 2 })
  await page.goto(`${peer.origin}/e2e/gallery/index.html?section=room_cards&language=en`)
  // Don't use a locator here: afterwards, the page would scroll on its main thread, which is busy.
  while (!(await page.evaluate(`document.body.innerText.includes('Room 1')`))) await wait(100)
  await wait(1000)

  const input = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints })
  await input.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const frames: Frame[] = []
  input.on('Tracing.dataCollected', ({ value }) => {
    for (const { name, args } of value as unknown as TraceEvent[])
      if (name === 'PipelineReporter' && args?.frame_reporter) frames.push(args.frame_reporter)
  })
  await input.send('Tracing.start', { traceConfig: { includedCategories: ['cc', 'benchmark'] } })
  for (let i = 0; i < 20; i++) {
    await touch('touchStart', { x: 180, y: 700 })
    for (let y = 600; y >= 100; y -= 100) await Promise.all([touch('touchMove', { x: 180, y }), wait(16)])
    await touch('touchEnd')
    await wait(250)
  }
  const isTraced = new Promise((resolve) => input.once('Tracing.tracingComplete', resolve))
  await input.send('Tracing.end')
  await isTraced
  await browser.close()
  await peer.stop()
  const scrolling = frames.filter(({ scroll_state }) => scroll_state !== 'SCROLL_NONE')
  const dropped = scrolling.filter(({ state }) => state === 'STATE_DROPPED').length
  const incomplete = scrolling.filter(({ has_missing_content }) => has_missing_content).length
  return `${dropped} of ${scrolling.length} frames dropped, ${incomplete} incomplete (goal: 0)`
}

interface Frame {
  state: string
  scroll_state: string
  /** True if a part wasn't painted in time. */
  has_missing_content?: boolean
}
interface TraceEvent {
  name: string
  args?: { frame_reporter?: Frame }
}

/**
 * Returns the compressed size of `src/widgets` in kB, with what it loads on first use, but without its other imports.
 */
async function weight(): Promise<number> {
  const kit = resolve('src/widgets')
  const files = readdirSync(kit, { recursive: true, encoding: 'utf8' }).filter((file) => /(?<!test)\.tsx?$/.test(file))
  const entry = 'virtual:kit'
  const built = await build({
    configFile: false,
    logLevel: 'error',
    publicDir: false,
    build: { write: false, lib: { entry, formats: ['es'] }, rolldownOptions: { output: { minify: true } } },
    plugins: [
      {
        name: 'kit',
        enforce: 'pre',
        resolveId(id, importer) {
          if (id.endsWith(entry)) return entry
          const path = id.startsWith('.') ? resolve(importer!, '..', id) : id
          return path.startsWith(kit) ? null : { id, external: true }
        },
        load: (id) => (id === entry ? files.map((file) => `export * from '${kit}/${file}'`).join('\n') : null),
      },
    ],
  })
  const [{ output }] = built as [Rolldown.RolldownOutput]
  return Math.round(gzipSync(output[0].code).length / 1000)
}

console.log(`list: 1,000 rooms scroll with ${await scroll()}; the shared widgets have ${await weight()} kB (goal: 60)`)
process.exit()
