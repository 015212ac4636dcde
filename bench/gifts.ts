// Measures a room with eight users on its seats, on a CPU slowed down 4 times: idle, during a PK, and with gifts.
import { setTimeout as wait } from 'node:timers/promises'
import { wallet } from '../peer/world/money/wallet'
import { crowd, describe, evenly, openBusyRoom, roomId } from './kit/busy_room'

const SECONDS = 15
const [ROSE, HEART, LETTER, STAR, BALLOONS, TEDDY] = [101, 102, 106, 202, 301, 302] as const
const small = [ROSE, HEART]
const all = [ROSE, HEART, LETTER, STAR, ROSE, HEART, ROSE, BALLOONS, ROSE, HEART, ROSE, TEDDY]

const { evaluate, measure, peer, stop, until } = await openBusyRoom()
for (const [position, uid] of crowd.entries()) {
  await peer.as(uid, 'POST /api/room/mic/up', { roomId, position })
  wallet(uid).purse.coin = 1e9
}

let sent = 0
async function give(gifts: readonly number[]): Promise<void> {
  const i = sent++
  const uid = crowd[i % crowd.length]!
  const target = { sendType: 1, targetUids: [crowd[(i * 3 + 1) % crowd.length]] }
  const order = { roomId, giftId: gifts[i % gifts.length], giftCount: 1, comboCount: 1, giftSource: 1, ...target }
  await peer.as(uid, 'POST /api/gift/send', { ...order, comboId: `${uid}-${i % 24}` })
}
const giving = (rate: number, gifts: readonly number[]) => measure(() => evenly(SECONDS, rate, () => give(gifts)))

await wait(2000)
console.log(`gifts: none: ${describe(await measure(() => wait(1000 * SECONDS)))}`)
const pkUserList = crowd.slice(0, 2).map((uid, i) => ({ uid, identity: i + 1 }))
await peer.as(1001, 'POST /api/room/pk/begin', { roomId, duration: 5, pkUserList })
await wait(5000)
console.log(`gifts: none, during a PK: ${describe(await measure(() => wait(1000 * SECONDS)))} (goal: 30 % busy)`)
await peer.as(1001, 'POST /api/room/pk/over', { roomId })
await wait(8000) // its result is shown for some seconds
console.log(`gifts: 5 small ones per second: ${describe(await giving(5, small))} (goal: 60, 45 % busy)`)
console.log(`gifts: 20 per second, with films: ${describe(await giving(20, all))} (goal: 55)`)
console.log(`gifts: 100 per second, with films: ${describe(await giving(100, all))} (goal: 45, none over 100 ms)`)
const last = `Last ${sent}`
await peer.as(crowd[0]!, 'POST /api/room/msg/push', { roomId, event: 'RoomScreenMessageEvent', data: last })
await until(`log.textContent.includes(${JSON.stringify(last)})`)
const lines = await evaluate<number>('log.children.length')
console.log(`gifts: all ${sent} have arrived; the chat shows its last ${lines} lines`)

await stop()
process.exit()
