// Measures a busy room on a CPU slowed down 4 times. For a minute, the server pushes 150 chat messages, 40 voice
// volumes and 10 seat changes per second.
import { setTimeout as wait } from 'node:timers/promises'
import { crowd, describe, openBusyRoom, roomId } from './kit/busy_room'

const SECONDS = 60
const { evaluate, measure, peer, send, stop, until } = await openBusyRoom()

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
await chatter(8)
await wait(1000)
const before = await memory()
await evaluate(`{
  shownLines = () => Array.from(log.children, ({ textContent }) => Number(/Line (\\d+)/.exec(textContent)?.[1]))
  gaps = 0
  newest = 0
  new MutationObserver(() => {
    const lines = shownLines()
    gaps += lines.some((line, i) => line !== lines[0] + i) || lines.at(-1) < newest
    newest = lines.at(-1)
  }).observe(log, { childList: true })
}`)
const sample = await measure(() => chatter(SECONDS))
await until(`shownLines().at(-1) === ${lines - 1}`)
await wait(1000)
const after = await memory()
await evaluate('log.parentElement.scrollTo(0, -500)')
await until(`shownLines().includes(${lines - 100})`)
const kept = await evaluate<number[]>('shownLines()')
const isWhole = kept.every((line, i) => line === lines - 100 + i) && !(await evaluate('gaps'))

console.log(`room: ${describe(sample)} (goal: 60)`)
console.log(`room: ${isWhole ? 'all lines are there, in order' : 'LINES ARE MISSING'}`)
console.log(`room: ${before.toFixed(1)} MB of objects, then ${after.toFixed(1)} MB (goal: the same)`)
await stop()
process.exit()
