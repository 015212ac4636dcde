import { setTimeout as wait } from 'node:timers/promises'
import { startApp } from '../../e2e/kit/app'

export const roomId = '500'
/** The users who fill the room. The measured window belongs to another user. */
export const crowd = [1011, 1012, 1013, 1014, 1015, 1016, 1017, 1018]

interface Sample {
  /** Frames per second. */
  rate: number
  /** Length of the longest frame, in milliseconds. */
  longest: number
  /** How much of the time the page's main thread was busy, in percent. */
  busy: number
}
export const describe = ({ rate, longest, busy }: Sample): string =>
  `${rate.toFixed()} frames per second, the longest ${longest.toFixed()} ms, ${busy.toFixed()} % busy`

/** Opens a window in a room with many users. `measure` samples it during an activity, on a CPU slowed down 4 times. */
export async function openBusyRoom() {
  const { openToMeasure, peer, stop } = await startApp()
  const page = await openToMeasure(1002)
  const { evaluate, send, until } = page
  await until(`card = [...document.querySelectorAll('*')].findLast(({ textContent }) => textContent === "Ana's room")`)
  await until(`!document.querySelector('#start')`)
  await evaluate('card.click()')
  await until(`log = document.querySelector('[role=log]')`)
  for (const uid of crowd) await peer.as(uid, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  await send('Performance.enable', { timeDomain: 'threadTicks' })

  const work = async () => {
    const { metrics } = await send<{ metrics: { name: string; value: number }[] }>('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
  }
  async function measure(activity: () => Promise<unknown>): Promise<Sample> {
    await evaluate(`{
      const measured = (frames = [])
      const next = (time) => measured === frames && requestAnimationFrame(next, frames.push(time))
      requestAnimationFrame(next)
    }`)
    await send('Emulation.setCPUThrottlingRate', { rate: 4 })
    const [start, before] = [performance.now(), await work()]
    await activity()
    const busy = (100 * ((await work()) - before)) / (performance.now() - start)
    const frames = await evaluate<number[]>('frames')
    await send('Emulation.setCPUThrottlingRate', { rate: 1 })
    const longest = Math.max(...frames.map((time, i) => time - (frames[i - 1] ?? time)))
    return { rate: (1000 * (frames.length - 1)) / (frames.at(-1)! - frames[0]!), longest, busy }
  }
  return { ...page, peer, stop, measure }
}

/** Calls `act` at a steady rate, in calls per second. After a slow call, the next ones follow without a pause. */
export async function evenly(seconds: number, rate: number, act: (i: number) => Promise<unknown>): Promise<void> {
  const start = performance.now()
  for (let i = 0; i < seconds * rate; i++) {
    await act(i)
    await wait(start + (1000 / rate) * (i + 1) - performance.now())
  }
}
