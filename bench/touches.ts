// Measures the time from a tap to the content that it opens, on a slow phone with a slow network, as medians.
import { setTimeout as wait } from 'node:timers/promises'
import { startApp } from '../e2e/kit/app'

const ROUNDS = 5
const network = { offline: false, latency: 150, downloadThroughput: 190_000, uploadThroughput: 190_000 }

/** The button to tap, the text that it opens, the buttons that lead back, and the goals in ms: first and later taps. */
const touches: [name: string, target: string, content: string, back: string, first: number, again: number][] = [
  ['the tab "Home"', 'Home', 'A day by the sea', 'Party', 1000, 400],
  ['the ranking', 'Rank', '500K', 'Back', 400, 400],
  ['the seats of a room', "Ana's room", 'Seat 8', 'Leave the room/Exit', 800, 800],
]
const tools: (typeof touches)[number] = ['the tools of a room', 'More', 'Effect Settings', '', 600, 400]

const app = await startApp()
const times = new Map<string, number[]>()

async function round() {
  const { evaluate, send, until } = await app.openToMeasure(1002)
  await until(`document.body?.innerText.includes("Ana's room") && !document.querySelector('#start')`)
  await evaluate(`{
    const isSeen = (element) => element.checkVisibility() && element.getBoundingClientRect().height
    const nameOf = (element) => element.getAttribute('aria-label') || element.innerText
    find = (name) =>
      [...document.querySelectorAll('button, [role=button]')].findLast(
        (element) => isSeen(element) && nameOf(element).split('\\n').includes(name),
      )
    touch = (name, content) => {
      result = 0
      const start = performance.now()
      find(name).click()
      const look = () => {
        if (document.body.innerText.includes(content) || find(content)) setTimeout(() => (result = performance.now() - start))
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    }
  }`)
  await send('Network.enable')
  await send('Network.emulateNetworkConditions', network)
  await send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const measure = async ([name, target, content]: (typeof touches)[number], turn: string) => {
    await until(`find(${JSON.stringify(target)})`)
    await wait(500)
    await evaluate(`touch(${JSON.stringify(target)}, ${JSON.stringify(content)})`)
    await until('result')
    const key = `${name}${turn}`
    times.set(key, [...(times.get(key) ?? []), await evaluate<number>('result')])
    await wait(1500)
  }
  for (const turn of ['', ', again'])
    for (const touch of touches) {
      await measure(touch, turn)
      if (touch[1] === "Ana's room") await measure(tools, turn)
      for (const back of touch[3].split('/')) {
        await until(`find(${JSON.stringify(back)})`)
        await evaluate(`find(${JSON.stringify(back)}).click()`)
      }
      await wait(1500)
    }
  await app.closeWindows()
}
for (let i = 0; i < ROUNDS; i++) await round()

const median = (key: string) => times.get(key)!.sort((a, b) => a - b)[ROUNDS >> 1]!
for (const [name, , , , first, again] of [...touches, tools])
  console.log(
    `touches: ${name} after ${median(name).toFixed()} ms (goal: ${first}), again after ${median(`${name}, again`).toFixed()} ms (goal: ${again})`,
  )
await app.stop()
process.exit()
