// Measures effects: reading a large file, drawing many sprites on a slow phone, ten effects at once, and memory.
import { readdirSync, readFileSync } from 'node:fs'
import type { CDPSession } from 'playwright-core'
import { startBrowser } from '../e2e/kit/chromium'
import buildPages from '../e2e/kit/pages'
import { serveStage } from '../e2e/players/serve'
import { writeSvga } from '../e2e/players/write_svga'

/**
 * Returns an SVGA movie with 100 sprites that turn and fade for 100 frames. Its pictures have about this size in all.
 */
function writeMovie(bytes: number): Buffer {
  const images: Record<string, Buffer> = {}
  const folder = 'public/assets/images'
  const files = readdirSync(folder).filter((name) => name.endsWith('.png'))
  for (let i = 0; bytes > 0; i++) {
    const picture = readFileSync(`${folder}/${files[i % files.length]}`)
    images[`picture ${i}`] = picture
    bytes -= picture.length
  }
  const names = Object.keys(images)
  const sprites = Array.from({ length: 100 }, (_, i) => ({
    imageKey: names[i % names.length],
    frames: Array.from({ length: 100 }, (_, frame) => {
      const [cos, sin] = [Math.cos(frame / 16 + i), Math.sin(frame / 16 + i)]
      const transform = { a: cos, b: sin, c: -sin, d: cos, tx: 375 + 300 * sin, ty: 80 + 13 * i }
      return { alpha: 0.5 + cos / 2, layout: { c: 120, d: 120 }, transform }
    }),
  }))
  return writeSvga({ params: { width: 750, height: 1624, fps: 60, frames: 100 }, images, sprites })
}

await buildPages()
const server = await serveStage()
const browser = await startBrowser()
const context = await browser.newContext({ viewport: { width: 375, height: 812 }, deviceScaleFactor: 2 })
const page = await server.open(context)
const devtools = await context.newCDPSession(page)
const processes = await browser.newBrowserCDPSession()
const throttle = (rate: number) => devtools.send('Emulation.setCPUThrottlingRate', { rate })

const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!

/** Reads a movie and draws some of its frames, seven times. Returns the medians in milliseconds. */
async function timeMovie(file: string) {
  const times = await page.evaluate(async (file) => {
    const { parseSvga, openSvga, drawFrame } = window.stage
    const bytes = await (await fetch(`data:;base64,${file}`)).arrayBuffer()
    const [parsed, opened, first, other]: [number[], number[], number[], number[]] = [[], [], [], []]
    for (let run = 0; run < 7; run++) {
      let start = performance.now()
      const movie = parseSvga(new Uint8Array(bytes))
      parsed.push(performance.now() - start)
      start = performance.now()
      const film = await openSvga(new Blob([bytes]), { src: '' }, { width: 750, height: 1624 })
      opened.push(performance.now() - start)
      film.close()

      const pictures = new Map<string, ImageBitmap[]>()
      for (const [key, file] of movie.pictures) pictures.set(key, [await createImageBitmap(new Blob([file]))])
      const context = new OffscreenCanvas(750, 1624).getContext('2d')!
      for (let frame = 0; frame < 12; frame++) {
        const start = performance.now()
        drawFrame(context, movie, frame, pictures)
        ;(frame ? other : first).push(performance.now() - start)
        await new Promise(requestAnimationFrame)
      }
    }
    return { parsed, opened, first, other }
  }, file)
  const { parsed, opened, first, other } = times
  return { parsed: median(parsed), opened: median(opened), first: median(first), other: median(other) }
}

const effects = [
  `demo/gifts/cake.svga`,
  `demo/gifts/teddy.svga`,
  `demo/gifts/balloons.svga`,
  `demo/props/royal_frame.svga`,
  'assets/animations/combo_button_animation.pag',
  'assets/animations/default_ripple_wave.pag',
  'assets/animations/double_pk_bg.pag',
  `demo/gifts/yacht.vap`,
  `demo/gifts/castle.mp4`,
  `demo/props/sports_car.mp4`,
]

/** Returns the frames per second while ten effects play, and the longest gap between two frames, in milliseconds. */
async function rateOfTen() {
  await page.evaluate((effects) => {
    window.stage.show(
      Object.fromEntries(effects.map((src, i) => [i, { src, loop: true, className: 'inline-block h-160 w-74' }])),
    )
  }, effects)
  await page.waitForFunction(() => document.querySelectorAll('canvas').length === 10)
  return page.evaluate(async () => {
    const times: number[] = []
    while (times.length < 300) times.push(await new Promise(requestAnimationFrame))
    const gaps = times.slice(1).map((time, i) => time - times[i]!)
    return { rate: 299_000 / (times.at(-1)! - times[0]!), longest: Math.max(...gaps) }
  })
}

/** Returns the size of the page's objects and of all processes of the browser, in megabytes. */
async function memory() {
  await devtools.send('HeapProfiler.collectGarbage')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  const { processInfo } = await (processes as CDPSession).send('SystemInfo.getProcessInfo')
  const resident = processInfo.map(({ id }) => {
    const status = readFileSync(`/proc/${id}/status`, 'utf8')
    return Number(/VmRSS:\s+(\d+)/.exec(status)?.[1] ?? 0) / 1000
  })
  return { objects: usedSize / 1e6, processes: resident.reduce((sum, size) => sum + size, 0) }
}

/** Shows effects one after another, each for some frames. */
const play = (times: number) =>
  page.evaluate(
    async ([effects, times]) => {
      for (let i = 0; i < times; i++) {
        window.stage.show({ [i]: { src: effects[i % effects.length]! } })
        while (!document.querySelector('canvas')) await new Promise(requestAnimationFrame)
        for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame)
        window.stage.show({})
        while (document.querySelector('canvas')) await new Promise(requestAnimationFrame)
      }
    },
    [effects, times] as const,
  )

const large = await timeMovie(writeMovie(1_000_000).toString('base64'))
await throttle(4)
const slow = await timeMovie(writeMovie(100_000).toString('base64'))
await throttle(1)
const { rate, longest } = await rateOfTen()
await play(100)
const before = await memory()
await play(200)
const after = await memory()

const ms = (value: number) => `${value.toFixed(1)} ms`
const mb = (value: number) => `${value.toFixed(1)} MB`
const rows = [
  ['1 MB SVGA: read', `${ms(large.parsed)}, with its pictures ${ms(large.opened)}`, '30 ms'],
  ['1 MB SVGA: first frame', ms(large.first), '16 ms'],
  ['100 sprites: a frame, CPU 4 times slower', ms(slow.other), '4 ms'],
  ['ten effects at once', `${rate.toFixed(0)} frames per second, longest gap ${ms(longest)}`, '60'],
  ['200 plays: objects', `${mb(before.objects)}, then ${mb(after.objects)}`, 'the same'],
  ['200 plays: browser', `${mb(before.processes)}, then ${mb(after.processes)}`, 'the same'],
]
for (const [what, value, goal] of rows) console.log(`players: ${what!.padEnd(42)}${value} (goal: ${goal})`)
await browser.close()
await server.stop()
process.exit()
