// A busy room under 4 times CPU slow-down: for a minute, the peer pushes 150 chat lines, 40 reports of voices and
// 10 changes of seats a second.
import { setTimeout as wait } from 'node:timers/promises'
import { startApp } from '../e2e/kit/app'

const SECONDS = 60
const roomId = '500'
const crowd = [1011, 1012, 1013, 1014, 1015, 1016]

const { openToMeasure, peer, stop } = await startApp()
const { evaluate, send, until } = await openToMeasure(1002)
await until(`card = [...document.querySelectorAll('*')].findLast(({ textContent }) => textContent === "Ana's room")`)
await until(`!document.querySelector('#start')`)
await evaluate('card.click()')
await until(`log = document.querySelector('[role=log]')`)
for (const uid of crowd) await peer.as(uid, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })

let lines = 0
let step = 0
const write = () => {
  const uid = crowd[lines % crowd.length]!
  const data = `Line ${lines++}: ${lines % 3 ? 'good evening' : 'مساء الخير'}`
  return peer.as(uid, 'POST /api/room/msg/push', { roomId, event: 'RoomScreenMessageEvent', data })
}
async function chatter(seconds: number) {
  const [start, first] = [performance.now(), step]
  for (; step < first + 10 * seconds; step++) {
    const uid = crowd[step % crowd.length]!
    const seat = { roomId, position: step % crowd.length }
    const isSitting = Math.floor(step / crowd.length) % 2
    await peer.as(uid, `POST /api/room/mic/${isSitting ? 'down' : 'up'}`, seat)
    for (let i = 0; i < 15; i++) {
      await write()
      if (i < 4)
        peer.push(`voice:${roomId}`, 'speaking', { from: `${crowd[i]}`, uid: crowd[i], volume: (step * 40) % 160 })
      await wait(start + (100 / 15) * (i + 1 + 15 * (step - first)) - performance.now())
    }
  }
}

const memory = async () => {
  await send('HeapProfiler.collectGarbage')
  return (await send<{ usedSize: number }>('Runtime.getHeapUsage')).usedSize / 1e6
}
const work = async () => {
  const { metrics } = await send<{ metrics: { name: string; value: number }[] }>('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
}

await chatter(8)
await wait(1000)
const before = await memory()
await evaluate(`{
  frames = []
  const next = (time) => requestAnimationFrame(next, frames.push(time))
  requestAnimationFrame(next)
  shownLines = () => Array.from(log.children, ({ textContent }) => Number(/Line (\\d+)/.exec(textContent)?.[1]))
  gaps = 0
  newest = 0
  new MutationObserver(() => {
    const lines = shownLines()
    gaps += lines.some((line, i) => line !== lines[0] + i) || lines.at(-1) < newest
    newest = lines.at(-1)
  }).observe(log, { childList: true })
}`)
await send('Performance.enable', { timeDomain: 'threadTicks' })
await send('Emulation.setCPUThrottlingRate', { rate: 4 })
const workBefore = await work()
await chatter(SECONDS)
const worked = (await work()) - workBefore
const frames = await evaluate<number[]>('frames')
await send('Emulation.setCPUThrottlingRate', { rate: 1 })
await until(`shownLines().at(-1) === ${lines - 1}`)
await wait(1000)
const after = await memory()
await evaluate('log.parentElement.scrollTo(0, -500)')
await until(`shownLines().includes(${lines - 100})`)
const kept = await evaluate<number[]>('shownLines()')
const isWhole = kept.every((line, i) => line === lines - 100 + i) && !(await evaluate('gaps'))

const rate = (1000 * (frames.length - 1)) / (frames.at(-1)! - frames[0]!)
const longest = Math.max(...frames.map((time, i) => time - (frames[i - 1] ?? time)))
const share = worked / (10 * SECONDS)
console.log(
  `room: ${rate.toFixed()} frames a second, the longest ${longest.toFixed()} ms, ${share.toFixed()} % busy (goal: 60)`,
)
console.log(`room: ${isWhole ? 'all lines are there, in order' : 'LINES ARE MISSING'}`)
console.log(`room: ${before.toFixed(1)} MB of objects, then ${after.toFixed(1)} MB (goal: the same)`)
await stop()
process.exit()
