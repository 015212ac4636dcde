// Saves a screenshot of any page: npm run look -- /main/level 1001 ar
import { startApp } from './kit/app'

const [location = '', uid = '1001', language = 'en', file = 'e2e/screens/look.png', size = '375x812'] =
  process.argv.slice(2)
const [width = 375, height = 812] = size.split('x').map(Number)
const app = await startApp()
const page = await app.open(location, { uid: Number(uid), language: language as 'en', viewport: { width, height } })
page.on('console', (message) => {
  if (`${message.type()}` !== 'verbose') console.log(message.text()) // skips messages from the browser itself
})
page.on('pageerror', (error) => console.log(error))
await page.waitForLoadState('networkidle')
await page.waitForTimeout(500)
await page.screenshot({ path: file })
console.log(`${file}: ${location || 'the start'} as ${uid || 'nobody'}`)
await app.stop()
process.exit()
