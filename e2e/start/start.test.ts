import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

const button = { name: 'Reconnect' }

test('the start picture stays for at least half a second', async () => {
  const page = await open('', { uid: 1001 })
  const end = await page.waitForFunction(() => !document.getElementById('start') && performance.now())
  expect(await end.jsonValue()).toBeGreaterThan(500)
})

test('a browser that is too old shows a message, and sends no requests', async () => {
  const beOld = (page: Page) => page.addInitScript(() => void (CSS.supports = () => false))
  const page = await open('', { uid: 1001, before: beOld })
  await page.getByText('This browser is too old').waitFor()
  await page.evaluate(() => new Promise((done) => setTimeout(done)))
  expect(peer.requests()).toEqual([])
})

test.each(['localStorage', 'sessionStorage', 'locks'])(
  'the application starts in a browser that refuses %s',
  async (name) => {
    const refuse = (name: string) => {
      const get = () => {
        throw new DOMException('', 'SecurityError')
      }
      if (name === 'locks') navigator.locks.request = async () => get()
      else Object.defineProperty(window, name, { get })
    }
    const page = await open('', { before: (page) => page.addInitScript(refuse, name) })
    await page.getByRole('button', { name: 'Sign in with Google' }).waitFor()
  },
)

test('without a network, the start waits for one', async () => {
  const page = await open('', {
    uid: 1001,
    before: async (page) => {
      await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { value: false, configurable: true }))
      await page.route(`${peer.origin}/`, (route) =>
        route.request().method() === 'HEAD' ? route.abort() : route.continue(),
      )
    },
  })
  await page.getByText('Waiting for the network').waitFor()
  expect(peer.requests()).toEqual([])
  await page.evaluate(() => {
    Object.defineProperty(navigator, 'onLine', { value: true })
    dispatchEvent(new Event('online'))
  })
  await page.getByText("Ana's room", { exact: true }).waitFor()
})

test('without a login, a link to a page opens the sign-in page first, and its page after the sign-in', async () => {
  const page = await open('/main/faq')
  await page.getByRole('checkbox').tap()
  await page.getByRole('button', { name: 'Phone Number' }).tap()
  await page.getByRole('textbox').fill('5550001')
  await page.getByRole('button', { name: 'Next' }).tap()
  await page.getByPlaceholder('Enter password').fill('123456')
  await page.keyboard.press('Enter')
  await page.getByRole('heading', { name: 'FAQ' }).waitFor()
})

test('a link that is entered into the address bar of an open window opens its page', async () => {
  const page = await open('/main', { uid: 1001 })
  await page.getByText("Ana's room", { exact: true }).waitFor()
  await page.goto(`${peer.origin}/#/main/faq`)
  await page.getByRole('heading', { name: 'FAQ' }).waitFor()
})

test('a failed start shows a message, and can be repeated', async () => {
  peer.script('/api/client/init', { status: 500 }, 3)
  const page = await open('', { uid: 1001 })
  await page.getByText('Network abnormality, please try again later').waitFor()
  await page.getByRole('button', button).tap()
  await page.getByText("Ana's room", { exact: true }).waitFor()
})

test('if the server refuses the start, the user can sign in again, but keeps their login until then', async () => {
  peer.script('/api/user/mine', { code: 500, message: 'Busy' })
  const page = await open('', { uid: 1001 })
  const signInAgain = page.getByRole('button', { name: 'Sign in again' })
  await signInAgain.waitFor()
  peer.script('/api/client/init', { status: 401 })
  await page.getByRole('button', button).tap()
  await expect.poll(() => peer.requests('/api/client/init').length).toBe(2)
  await signInAgain.tap()
  await page.getByRole('button', { name: 'Sign in with Google' }).waitFor()
  await page.reload()
  await page.getByText("Ana's room", { exact: true }).waitFor()
})

test('if the server doesn’t respond, the user can restart the start, and it continues only once', async () => {
  peer.script('/api/client/init', { delay: 3000 })
  const page = await open('', { uid: 1001, before: (page) => page.clock.install() })
  await expect.poll(() => peer.requests('/api/client/init').length).toBe(1)
  let answers = 0
  const lateAnswer = page.waitForResponse((answer) => answer.url().endsWith('/api/client/init') && ++answers === 2)
  await page.clock.runFor(15_000)
  await page.getByRole('button', button).tap()
  await page.getByText("Ana's room", { exact: true }).tap()
  await page.getByRole('heading', { name: "Ana's room" }).waitFor()
  await (await lateAnswer).finished()
  await page.waitForLoadState('networkidle')
  expect(await page.getByRole('heading', { name: "Ana's room" }).isVisible()).toBe(true)
})

test.each(['Skip', 'Evening party'])('the start banner can be skipped or opened: %s', async (name) => {
  const banner = { id: 1, name: 'Evening party', pic: `${peer.origin}/demo/covers/stage.webp`, routeType: 1 }
  const routeUrl = 'vomo:///main/voice-room?roomId=500'
  peer.script('/api/resource/banner "position":3', { data: { total: 1, list: [{ ...banner, routeUrl }] } })
  const page = await open('', { uid: 1001 })
  await page.locator(`img[src^="${banner.pic}"]`).waitFor()
  await page.getByRole('button', { name }).tap()
  if (name === 'Skip') await page.getByText("Ana's room", { exact: true }).waitFor()
  else await expect.poll(() => peer.requests('/api/room/inRoom').length).toBe(1)
  expect(peer.requests('/api/room/inRoom')).toHaveLength(name === 'Skip' ? 0 : 1)
})

test('a page whose code failed to load opens by itself later', async () => {
  const code = '**/code/vomo_search_page-*'
  const lose = (page: Page) => page.route(code, (route) => route.abort())
  const page = await open('/main', { uid: 1001, before: lose })
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('/code/vomo_search_page-'))
  await page.getByRole('button', { name: 'Search' }).tap()
  await lost
  await page.unroute(code)
  await page.getByPlaceholder('Search for room or user').waitFor()
})

test('if code fails to load while the home page opens, the long link still connects soon after', async () => {
  const lose = (page: Page) => page.route('**/code/ahead-*.js', (route) => route.abort(), { times: 1 })
  await open('/main', { uid: 1001, before: lose })
  await expect.poll(() => peer.listeners('global:1001')).toEqual([1001])
})

test('a page whose code was loaded in advance opens without a network', async () => {
  const page = await open('/main', { uid: 1001, preloadsPages: true })
  await page.waitForEvent('requestfinished', (request) => request.url().includes('/code/settings-'))
  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Me', exact: true }).tap()
  await page.getByRole('button', { name: 'Settings' }).tap()
  await page.getByRole('heading', { name: 'Settings' }).waitFor()
})

test('texts and pictures that failed to load are loaded again', async () => {
  const before = async (page: Page) => {
    for (const file of ['**/code/ar-*.js', '**/tab_icon_me.webp'])
      await page.route(file, (route) => route.abort(), { times: 1 })
  }
  const page = await open('/main', { uid: 1001, language: 'ar', before })
  await page.locator('html[dir=rtl]').waitFor()
  const picture = page.locator('img[src*="tab_icon_me."]')
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  await picture.waitFor()
})

const built = 'peer/dist'
/** Returns the scripts that the start page loads, and the scripts that these import. `naming` matches the imports. */
function scriptsBy(naming: RegExp): string[] {
  const files = new Set(readFileSync(`${built}/index.html`, 'utf8').match(/code\/[^"]+\.js/g))
  for (const file of files)
    for (const [, ...names] of readFileSync(`${built}/${file}`, 'utf8').matchAll(naming))
      files.add(`code/${names.find(Boolean)}`)
  return [...files]
}

// If a size is too large, the start imports new modules. Load what the first view doesn't need after it, with
// `lazyPage` or `importWhenIdle(() => import('…'))`. `npx vite build` prints the size of each file.
test.each([
  ['the start picture', 115, /(?:from|import)"\.\/([^"]+)"/g],
  ['the sign-in page', 125, /(?:from|import)"\.\/([^"]+)"|`\.\/(login-[^`]+)`/g],
  ['the home', 127, /(?:from|import)"\.\/([^"]+)"|`\.\/(home_page-[^`]+)`/g],
])('the scripts that %s needs stay below %i kB, and contain no developer tools', (_, limit, naming) => {
  const scripts = scriptsBy(naming).map((file) => readFileSync(`${built}/${file}`, 'utf8'))
  expect(scripts.reduce((sum, script) => sum + gzipSync(script).length, 0) / 1000).toBeLessThan(limit)
  expect(scripts.join()).not.toMatch(/heartbeatStatus|imLoginFailureTest|mixing state/)
})

test('the application consists of fewer than 150 scripts, so that a slow network has few to load', () => {
  expect(scriptsBy(/["`]\.\/([^"`]+\.js)["`]/g).length).toBeLessThan(150)
})
