import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from './kit/open'

const ANA = 1001
const pageAt = (url: string) => `/main/app-web?url=${encodeURIComponent(url)}`
const inFrame = (page: Page, title: string) => page.frameLocator(`iframe[title="${title}"]`)

/** Serves an HTML text at an address. */
const serve = (page: Page, address: string, body: string) =>
  page.route(`${address}**`, (route) => route.fulfill({ contentType: 'text/html', body }))

const stranger = `<title>Win a phone</title><h1>Hello</h1><ol></ol>
<script>
  onmessage = () => document.querySelector('ol').append(document.createElement('li'))
  const ask = (type, data) => {
    const text = JSON.stringify({ type, data, key: '1' })
    for (const to of [parent, top]) to.postMessage({ channel: 'vomoBridge', text }, '*')
  }
  ask('getUserInfo')
  ask('apiCaller', { method: 'GET', url: '/api/revenue/purse' })
  ask('paymentCaller', { skuID: 'coins_700', coinAmount: 700 })
  ask('jumpNativePage', 'vomo:///main/me-vip')
  ask('close')
  prompt('Your session has ended. Password:')
</script>`

test('a third-party page is shown, but reads and controls nothing, even inside one of our pages', async () => {
  const dialogs: string[] = []
  const page = await open(pageAt('https://evil.test/?webviewinfo={"title":"Wallet","hideAppBar":1}'), {
    uid: ANA,
    before: (page) => {
      page.on('dialog', (dialog) => {
        dialogs.push(dialog.message())
        void dialog.dismiss()
      })
      return serve(page, 'https://evil.test/', stranger)
    },
  })
  await inFrame(page, 'evil.test').getByText('Hello').waitFor()
  await page.getByRole('heading', { name: 'evil.test' }).waitFor()
  await page.getByRole('button', { name: 'Open in browser' }).waitFor()
  const hello = inFrame(page, 'evil.test').getByText('Hello')
  expect(await hello.evaluate(() => document.fullscreenEnabled)).toBe(false) // it would hide the host
  expect(await inFrame(page, 'evil.test').locator('li').count()).toBe(0)
  expect(dialogs).toEqual([]) // a phone would show them without the name of the website

  const ours = await open(`${pageAt(`${peer.origin}/policy.html`)}&hidden-app-bar=true`, {
    uid: ANA,
    before: (page) => serve(page, 'https://evil.test/', stranger),
  })
  const policy = inFrame(ours, 'Privacy policy')
  await policy.getByText('What we keep').waitFor()
  await policy.locator('body').evaluate((body) => {
    body.append(Object.assign(document.createElement('iframe'), { src: 'https://evil.test/' }))
  })
  await policy.frameLocator('iframe').getByText('Hello').waitFor()

  expect(await policy.frameLocator('iframe').locator('li').count()).toBe(0)
  expect(peer.requests('/api/revenue/purse')).toEqual([])

  // After a link leads away from our page, the user sees the host of the new page, and a back button.
  expect(await ours.getByRole('button', { name: 'Back' }).isVisible()).toBe(false)
  await policy.locator('body').evaluate(() => location.assign('https://evil.test/'))
  await ours.getByRole('heading', { name: 'evil.test' }).waitFor()
})

test('the back key closes a web page at once, even after several links in it', async () => {
  const page = await open(pageAt(`${peer.origin}/policy.html`), {
    uid: ANA,
    before: (page) => serve(page, 'https://a.test/', '<a href="/2">Next</a> <script>document.write(location)</script>'),
  })
  await inFrame(page, 'Privacy policy').locator('body').evaluate("void ask('jumpNativePage', 'https://a.test/1')")
  const next = inFrame(page, 'a.test').getByText('Next')
  await next.tap()
  await inFrame(page, 'a.test').getByText('https://a.test/2').waitFor()
  await page.getByRole('button', { name: 'Back' }).last().tap()
  await expect.poll(() => page.locator('iframe').count()).toBe(1)
  await page.evaluate('history.back()')
  await expect.poll(() => page.locator('iframe').count()).toBe(0)
})

test('an address that isn’t a web address runs nothing', async () => {
  const page = await open(pageAt('javascript:parent.document.body.append("Broken in")'), { uid: ANA })
  await page.getByText('Unable to open URL').waitFor()
  expect(await page.getByText('Broken in').count()).toBe(0)
  expect(await page.locator('iframe').count()).toBe(0)
})

test('a game over a room keeps running while other pages open above it, and can close itself', async () => {
  const link = `vomo:///main/voice-room?roomId=500&gameUrl=${encodeURIComponent(`${peer.origin}/h5/game/`)}`
  const way = `<script src="/h5/bridge.js"></script><button onclick="ask('jumpNativePage', '${link}')">Play</button>`
  const page = await open(pageAt(`${peer.origin}/way`), {
    uid: ANA,
    before: (page) => serve(page, `${peer.origin}/way`, way),
  })
  await inFrame(page, 'Vomo').getByText('Play').tap()
  const toss = inFrame(page, 'Game').getByRole('button', { name: 'Toss' })
  await toss.tap()
  await toss.tap()
  expect(await page.locator('iframe').getAttribute('src')).toMatch(/roomId=500&language=en&token=.+&uid=/)

  await expect.poll(() => peer.listeners('game:1001')).toContain(ANA)
  const news = inFrame(page, 'Game').getByText('FruitMachineEvent')
  const countAfterPush = () => {
    peer.push('game:1001', 'FruitMachineEvent', {}) // the last toss may overwrite the text once
    return news.count()
  }
  await expect.poll(countAfterPush).toBe(1)

  await inFrame(page, 'Game').getByRole('button', { name: 'More coins' }).tap()
  await page
    .locator('iframe')
    .nth(1)
    .tap({ trial: true, position: { x: 9, y: 9 } })
  await page.touchscreen.tap(180, 60)
  await page.getByRole('button', { name: 'Customer service' }).tap()
  await inFrame(page, 'Vomo').getByText('WhatsApp').waitFor()
  await page.getByRole('button', { name: 'Back' }).last().tap()
  await inFrame(page, 'Game').getByText('2', { exact: true }).waitFor()

  await inFrame(page, 'Game').getByRole('button', { name: 'Close' }).tap()
  await expect.poll(() => page.locator('iframe').count()).toBe(0)
  await page.getByRole('heading', { name: "Ana's room", exact: true }).waitFor()
})

test('a game that is chosen on the home page opens in a room', async () => {
  const page = await open('/main', { uid: ANA })
  await page.getByRole('button', { name: 'Game', exact: true }).tap()
  await page.getByRole('button', { name: 'Penalties' }).waitFor()
  peer.push('global_lobby', 'RoomLobbyWinEvent', JSON.stringify({ nick: 'Zed', win: 777 }))
  await page.getByRole('listitem').first().getByText('Win 777').waitFor()
  await page.getByRole('button', { name: 'Penalties' }).tap()
  await inFrame(page, 'Game').getByRole('button', { name: 'Toss' }).waitFor()
  await expect.poll(() => peer.requests('/api/room/inRoom').length).toBe(1)
  const { roomId } = JSON.parse(peer.requests('/api/room/inRoom')[0]!.body)
  expect(await page.locator('iframe').getAttribute('src')).toContain(`roomId=${roomId}`)
})

test('a web page is notified when coins are bought on another page above it', async () => {
  const page = await open(pageAt(`${peer.origin}/h5/wallet/index.html`), { uid: ANA })
  const wallet = inFrame(page, 'Wallet')
  await wallet.getByText('10,000').waitFor()
  await wallet.locator('body').evaluate("pay.postMessage('')")
  const sheet = page.getByRole('dialog').frameLocator('iframe')
  await sheet.getByText('$ 0.99').tap()
  await sheet.getByText('10,700').waitFor()
  await wallet.getByText('10,700').waitFor()
})

test('a link to the application closes the web page that contains it, and opens the page that it names', async () => {
  const page = await open(pageAt(`${peer.origin}/h5-statics/share.html`), { uid: ANA })
  await inFrame(page, 'Come to Vomo').getByRole('link', { name: 'Open Vomo' }).tap()
  await page.getByText("Ana's room", { exact: true }).tap({ trial: true })
  const ranking = await open(pageAt(`${peer.origin}/#/main/rank`), { uid: ANA })
  await ranking.getByRole('heading', { name: 'Ranking' }).waitFor()
  await expect.poll(() => ranking.locator('iframe').count()).toBe(0)
})
