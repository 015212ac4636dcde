// Measures the time from taking a seat until two other users hear the voice: the median of ten attempts.
import buildPages from '../e2e/kit/pages'
import { startWindows } from '../e2e/voice/windows'

await buildPages()
const { meet, stop } = await startWindows()
const [singer, ...listeners] = await meet('505', 1002, 1003, 1004)
const times: number[] = []
for (let i = 0; i < 10; i++) {
  const start = Date.now()
  await singer!.evaluate(() => window.voice.sit())
  for (const listener of listeners) {
    await listener.waitForFunction(() => window.voice.isHearing())
    times.push((await listener.evaluate(() => window.voice.heard.first)) - start)
  }
  await singer!.evaluate(() => window.voice.stand())
  for (const listener of listeners) await listener.waitForFunction(() => !window.voice.isHearing())
}
console.log(`voice: heard ${times.sort((a, b) => a - b)[10]} ms after taking a seat (goal: 1000 ms)`)
await stop()
process.exit()
