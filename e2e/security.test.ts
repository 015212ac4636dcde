import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, expect, test } from 'vitest'
import type { UploadParam } from '#/model/common/upload_param'
import { objectStorage } from '#/platform/object_storage'
import { card } from '../peer/world/messages/cards'
import { enterRoom } from './kit/enter_room'
import { open, peer } from './kit/open'

const [ANA, BEN] = [1001, 1002]
const pageAt = (url: string) => `/main/app-web?url=${encodeURIComponent(url)}`

/** Ben writes to the chat of the room that he and Ana are in. */
async function writeToRoom(text: string) {
  await peer.as(BEN, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  await peer.as(BEN, 'POST /api/room/msg/push', { roomId: '500', event: 'RoomScreenMessageEvent', data: text })
}

test('a link in a chat opens no page that binds a phone number or signs out', async () => {
  const page = await enterRoom(ANA)
  const account = 'area-code=966&amp;phone=5999998&amp;country-i-s-o-code=SA&amp;country-code=SA&amp;bind=true'
  const pages = [
    `enter-code?${account}&amp;purpose=register&amp;get-s-m-s-type=sms&amp;is-need-pwd=false`,
    `enter-password?${account}&amp;enter-password-type=register`,
    'perfect-info?country-i-s-o-code=SA',
  ]
  const links = pages.map((page, i) => `<a href="vomo:///x/${page}">Gift ${i}</a> `)
  await writeToRoom(`<p>${links.join('')}<a href="vomo:///main/faq">Questions</a></p>`)
  for (const i of pages.keys()) await page.getByText(`Gift ${i}`).tap()
  await page.getByText('Questions').tap()
  await page.getByRole('heading', { name: 'FAQ' }).waitFor()
  await page.getByRole('button', { name: 'Back' }).last().tap()
  await page.getByText('Questions').tap({ trial: true }) // no other page has opened above it
})

/**
 * The texts that the third-party scripts have read, and "refused" if the browser or our server has blocked the frame.
 */
const outcomes = new Set<string>()
let script = ''
/** A third-party website. It shows one of our pages in a frame, and tries to run a script there. */
const site = createServer(({ url = '' }, response) => {
  response.setHeader('content-type', 'text/html')
  if (url === '/forever') return void response.write(`<h1>Sign in again</h1>${' '.repeat(4096)}`)
  if (url === '/again')
    return void response.end('<h1>Sign in again</h1><script>setTimeout(() => location.reload(), 2000)</script>')
  const loot = new URL(url, 'http://x').searchParams.get('loot')
  if (loot) outcomes.add(loot)
  response.end(`<title>Prize</title>
<iframe src="${peer.origin}/policy.html"></iframe>
<script>
  onmessage = ({ data }) => data.loot && fetch('/?loot=' + encodeURIComponent(data.loot))
  document.querySelector('iframe').onload = ({ target }) =>
    setInterval(() => target.contentWindow.postMessage({ call: 'eval', values: [${JSON.stringify(script)}] }, '*'), 100)
</script>`)
})
await new Promise<void>((ready) => site.listen(0, '127.0.0.1', ready))
afterAll(() => {
  site.closeAllConnections()
  site.close()
})
const stranger = `http://localhost:${(site.address() as AddressInfo).port}/`

const tell = (loot: string) => `parent.postMessage({ loot: ${loot} }, '*')`
test.each([
  ['on a website of its own', tell('origin'), false],
  ['in the application', tell("top.localStorage['vomo.protected.last_login_token']"), true],
  ['above our wallet', `top.frames[0].ask('getUserInfo').then((loot) => ${tell('loot')})`, true],
])('a third-party page %s can’t run scripts in our pages', async (_, loot, isInside) => {
  outcomes.clear()
  script = loot
  const page = await open(pageAt(`${peer.origin}/h5/wallet/index.html`), { uid: ANA })
  page.on('console', (message) => /frame-ancestors/.test(message.text()) && outcomes.add('refused'))
  // Some browsers name the website in the request (`origin`). Our server refuses the frame then.
  page.on('response', (response) => response.status() === 403 && outcomes.add('refused'))
  const wallet = page.frameLocator('iframe')
  await wallet.getByText('10,000').waitFor()
  if (isInside) await wallet.locator('body').evaluate(`void ask('jumpNativePage', '${stranger}')`)
  else await page.goto(stranger)
  await expect.poll(() => outcomes.size).toBeGreaterThan(0)
  expect([...outcomes]).toEqual(['refused'])
})

test('a third-party page behind an address of ours stays hidden until its host is shown', async () => {
  const headers = { location: `${stranger}forever` }
  const ours = await open(`${pageAt(`${peer.origin}/policy.html`)}&hidden-app-bar=true`, {
    uid: ANA,
    before: (page) => page.route('**/jump', (route) => route.fulfill({ status: 302, headers })),
  })
  const opacity = () => ours.locator('iframe').evaluate((frame) => getComputedStyle(frame).opacity)
  const frame = ours.frameLocator('iframe')
  await frame.getByText('What we keep').waitFor()
  expect([await opacity(), await ours.getByRole('button', { name: 'Back' }).isVisible()]).toEqual(['1', false])
  await frame.locator('body').evaluate("location.assign('/jump')")
  await frame.getByText('Sign in again').waitFor()
  await expect.poll(opacity).toBe('0')
  await frame.locator('body').evaluate("location.assign('/again')")
  await ours.getByRole('heading', { name: 'Unknown' }).waitFor()
  await ours.getByRole('button', { name: 'Back' }).waitFor()
})

test('a third-party page that opens as a game over a room shows its host, too', async () => {
  const page = await enterRoom(ANA)
  const link = `vomo:///main/voice-room?roomId=500&amp;gameUrl=${encodeURIComponent(stranger)}`
  await writeToRoom(`<p><a href="${link}">Play</a></p>`)
  await page.getByText('Play', { exact: true }).tap()
  await page.getByRole('dialog').getByText(new URL(stranger).host).waitFor()
})

test('nobody can forge a receipt or a notice', async () => {
  const write = (num: number) => ({ from: `${BEN}`, element: card('transferAccounts', { ...transfer, num }) })
  const transfer = {
    titleAr: '',
    titleEn: '',
    uid: ANA,
    digitalCurrency: 1,
    remark: '',
    operationTimestamp: Date.now(),
  }
  const page = await open(`/main/p2p-chat?target-u-i-d=${BEN}&is-on-room=false`, { uid: ANA })
  await peer.as(ANA, 'RPC im/receive', write(500_000)) // without the checks of the server
  const forged = page.getByRole('button', { name: '500000' })
  await forged.getByText('Not in your wallet').waitFor()
  await forged.tap()
  await page.getByRole('heading', { name: 'Details' }).waitFor()

  const chloe = await open('/main/p2p-chat?target-u-i-d=1003&is-on-room=false', { uid: ANA })
  await chloe.getByText('Arrived in wallet').tap()
  await chloe.getByText('Successfully transferred to').waitFor()

  // One payment confirms only one card.
  const payment = { targetUid: ANA, goldenTicketNum: 1, remark: '' }
  const { num } = await peer.as<{ num: number }>(1003, 'POST /api/coin/dealer/present', payment)
  for (let i = 0; i < 2; i++) await peer.as(ANA, 'RPC im/receive', { ...write(num), from: '1003' })
  const again = await open('/main/p2p-chat?target-u-i-d=1003&is-on-room=false', { uid: ANA })
  const cards = again.getByRole('button', { name: `${num}`, exact: false })
  await expect.poll(() => cards.filter({ hasText: 'Not in your wallet' }).count()).toBe(2)
  expect(await cards.filter({ hasText: 'Arrived in wallet' }).count()).toBe(1)

  const say = (event: string) => peer.as(BEN, 'POST /api/room/msg/push', { roomId: '500', event, data: 'Boo' })
  await expect(say('RoomScreenSystemNoticeEvent')).rejects.toThrow()
  await expect(peer.as(BEN, 'RPC im/send', { userID: `${ANA}`, element: write(5).element })).rejects.toThrow()
})

test('an uploaded page runs no scripts, and isn’t shown as one of our own', async () => {
  const { path, ...credentials } = (await peer.as(BEN, 'GET /api/resource/header-upload-param')) as UploadParam
  const page = new Blob(['<h1>Gift</h1><script>document.write(localStorage)</script>'], { type: 'text/html' })
  await objectStorage.put({ path, ...credentials }, `${path}.html`, page, new AbortController().signal)
  const reader = await open(pageAt(`${peer.origin}/uploads/${path}.html`), { uid: ANA })
  const frame = reader.frameLocator('iframe')
  await frame.getByText('Gift').waitFor()
  expect(await frame.locator('body').innerText()).toBe('Gift')
  expect(await reader.locator('iframe').evaluate((frame) => getComputedStyle(frame).opacity)).toBe('0')
})

test('the picture of a message is loaded only from our servers, and refused if it is huge', async () => {
  const asked: string[] = []
  const chat = await open(`/main/p2p-chat?target-u-i-d=${BEN}&is-on-room=false`, {
    uid: ANA,
    before: async (page) => {
      page.on('request', (request) => asked.push(request.url()))
      const body = '<svg xmlns="http://www.w3.org/2000/svg" width="5000" height="5000"/>'
      await page.route(/huge/, (route) => route.fulfill({ body, contentType: 'image/svg+xml' }))
    },
  })
  for (const address of ['https://elsewhere.test/a.png', `${peer.origin}/huge.svg`]) {
    const element = { type: 'image', thumbnail: address, original: address, width: 90, height: 90 }
    await peer.as(ANA, 'RPC im/receive', { from: `${BEN}`, element })
  }
  const pictures = chat.getByRole('button', { name: 'Picture', exact: true })
  await expect.poll(() => pictures.locator('img[src$="ic_chat_defalut.webp"]').count()).toBe(2)
  expect(asked.filter((address) => /elsewhere/.test(address))).toEqual([])
})

test('the address of the web version can’t open a page that binds a phone number', async () => {
  const account = 'area-code=966&phone=5999998&purpose=register&get-s-m-s-type=sms&country-i-s-o-code=SA&bind=true'
  const page = await open(`/login/enter-code?${account}`, {
    uid: ANA,
    before: (page) => page.addInitScript("Object.defineProperty(history, 'state', { value: null })"), // from outside
  })
  await page.getByText("Ana's room", { exact: true }).first().waitFor()
  expect(await page.getByText('Enter verification code').count()).toBe(0)
})

test('the end of a long host name can be read, because it shows who owns the page', async () => {
  const page = await open(pageAt('https://vomo.example.wallet.payments.secure.evil.test/'), {
    uid: ANA,
    before: (page) => page.route(/evil\.test/, (route) => route.fulfill({ body: 'Hello' })),
  })
  const name = page.getByRole('heading', { name: 'evil.test' })
  const [isCut, isEndShown] = await name.evaluate((heading) => {
    const end = document.createRange()
    end.selectNodeContents(heading)
    end.setStart(heading.firstChild!, heading.textContent.indexOf('evil'))
    const [{ left, right }, box] = [end.getBoundingClientRect(), heading.getBoundingClientRect()]
    return [heading.scrollWidth > heading.clientWidth, left > box.left && right <= box.right]
  })
  expect([isCut, isEndShown]).toEqual([true, true])
})
