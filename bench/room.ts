// A busy room under 4 times CPU slow-down: 200 chat lines a second for 20 seconds, while people sit down, get up and speak.
import { setTimeout as wait } from 'node:timers/promises'
import { startApp } from '../e2e/app'

const SECONDS = 20
const roomId = '500'
const crowd = [1011, 1012, 1013, 1014, 1015, 1016]

const { open, peer, stop } = await startApp()
const page = await open('/main', { uid: 1001 })
await page.getByText("Ana's room", { exact: true }).first().tap()
await page.getByRole('log').waitFor()
for (const uid of crowd) await peer.as(uid, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })

let lines = 0
let step = 0
const write = () => {
  const uid = crowd[lines % crowd.length]!
  const data = `Line ${lines++}: ${lines % 3 ? 'good evening' : 'مساء الخير'}`
  return peer.as(uid, 'POST /api/room/msg/push', { roomId, event: 'RoomScreenMessageEvent', data })
}
/** 200 lines a second, with 20 changes of seats and 20 reports of voices. */
async function chatter(seconds: number) {
  const [start, first] = [performance.now(), step]
  for (; step < first + 20 * seconds; step++) {
    for (let i = 0; i < 10; i++) await write()
    const uid = crowd[step % crowd.length]!
    const position = step % crowd.length
    const isSitting = Math.floor(step / crowd.length) % 2
    await peer.as(uid, `POST /api/room/mic/${isSitting ? 'down' : 'up'}`, { roomId, position })
    peer.push(`voice:${roomId}`, 'speaking', { from: `${uid}`, uid, volume: (step * 40) % 160 })
    await wait(start + 50 * (step + 1 - first) - performance.now())
  }
}

const devtools = await page.context().newCDPSession(page)
const memory = async () => {
  await devtools.send('HeapProfiler.collectGarbage')
  return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1e6
}
const work = async () => {
  const { metrics } = await devtools.send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
}

await chatter(2)
await wait(1000)
const before = await memory()
await page.evaluate(`{
  frames = []
  const next = (time) => requestAnimationFrame(next, frames.push(time))
  requestAnimationFrame(next)
  seen = []
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes)
      for (const { textContent } of addedNodes) seen.push(Number(/Line (\\d+)/.exec(textContent)?.[1]))
  }).observe(document.querySelector('[role=log]'), { childList: true })
}`)
await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
const first = lines
const workBefore = await work()
await chatter(SECONDS)
const worked = (await work()) - workBefore
const frames = await page.evaluate<number[]>('frames')
await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
await page.getByText(`Line ${lines - 1}:`).waitFor()
const seen = await page.evaluate<number[]>('seen')
await wait(1000)
const after = await memory()

const rate = (1000 * (frames.length - 1)) / (frames.at(-1)! - frames[0]!)
const late = frames.filter((time, i) => time - (frames[i - 1] ?? time) > 25).length
const isWhole = seen.length === lines - first && seen.every((line, i) => line === first + i)
console.log(
  `room: ${rate.toFixed()} frames a second, ${late} of ${frames.length} late, ${(worked / frames.length).toFixed(1)} ms of work each (goal: 60)`,
)
console.log(
  `room: ${lines - first} lines, ${isWhole ? 'all in order' : `of which ${seen.length} came, or out of order`}`,
)
console.log(`room: ${before.toFixed(1)} MB of objects, then ${after.toFixed(1)} MB (goal: the same)`)
await stop()
process.exit()
