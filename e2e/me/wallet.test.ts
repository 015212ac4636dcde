import { expect, test } from 'vitest'
import { beAndroid } from '../kit/android_phone'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

const [ANA, BEN, CHLOE] = [1001, 1002, 1003]
const purse = (uid: number) => peer.as<{ coin: number; goldenTicket: number }>(uid, 'GET /api/revenue/purse')

test('coins can be bought in a room and in the wallet, and the first purchase brings extra ones', async () => {
  const room = await enterRoom(BEN)
  await room.getByRole('button', { name: 'Gifts' }).tap()
  const panel = room.getByRole('dialog', { name: 'Gifts' })
  await panel.getByRole('button', { name: 'First-time Recharge' }).tap()
  await room.getByRole('tab', { name: '$4.99' }).tap()
  await room.getByRole('button', { name: '$4.99', exact: true }).tap()
  await room.getByRole('button', { name: 'Purchase completed' }).waitFor()
  await room.touchscreen.tap(180, 30)
  await room.getByRole('button', { name: 'Gifts' }).tap()
  await panel.getByRole('button', { name: 'Coin balance' }).tap()
  await room.locator('iframe').contentFrame().getByRole('button', { name: '36,000' }).tap()
  await room.locator('iframe').contentFrame().getByText('49,500').waitFor()

  const page = await open('/main/me-wallet', { uid: BEN })
  await page.getByText('49,500').waitFor()
  await page.getByRole('button', { name: '$ 0.99' }).tap()
  await page.getByText('50,200').waitFor()
  await page.getByRole('button', { name: 'Details' }).tap()
  for (const amount of ['700', '36,000', '3,500']) await page.getByText(amount, { exact: true }).last().waitFor()
})

test('a purchase in the phone’s store is finished, so that the same coins can be bought again', async () => {
  const form = '/login/enter-password?area-code=966&phone=5550001&enter-password-type=login&country-code=SA'
  const page = await open(form, { before: beAndroid })
  await page.getByRole('textbox').fill('123456')
  await page.keyboard.press('Enter')
  await page.getByText("Ana's room", { exact: true }).waitFor()
  await page.goto(`${peer.origin}/?#/main/me-wallet`)
  await page.getByRole('button', { name: '$ 0.99' }).tap()
  await page.getByText('Successful payment').waitFor()
  const calls = () => page.evaluate(() => (window as unknown as { nativeCalls: string[] }).nativeCalls)
  await expect.poll(calls).toContainEqual(expect.stringMatching(/consumePurchase.*"token of coins_700-/))
})

test('several fast taps buy a prop only once, the user can wear it, and send another one to a friend', async () => {
  const page = await open('/main/me-store', { uid: ANA })
  await page
    .getByRole('button', { name: /^Moonlit|Moonlit$/ })
    .first()
    .tap()
  await page.getByRole('button', { name: '7 Days' }).tap()
  await page.getByRole('button', { name: '30 Days' }).tap()
  const buy = page.getByRole('button', { name: 'Buy' })
  const { x, y } = (await buy.boundingBox())!
  await buy.click({ delay: 500 }) // a quick tap on a button that has just appeared would be ignored
  for (let i = 0; i < 8; i++) await page.touchscreen.tap(x + 20, y + 20)
  await page.getByText('Purchase successful').waitFor()
  expect((await purse(ANA)).coin).toBe(10_000 - 2571)

  peer.script('/api/shop/prop/purchaseOnSaleProp', { lose: 'reply' })
  await page.getByRole('button', { name: 'Send', exact: true }).tap()
  await page.getByRole('textbox', { name: 'Input User ID' }).fill('1003')
  await page.getByRole('button', { name: 'Search' }).tap()
  await page.getByRole('dialog').getByText('Chloe').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: 'Send' }).tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  expect((await purse(ANA)).coin).toBe(10_000 - 2 * 2571)

  await page.getByRole('button', { name: 'Backpack' }).tap()
  await page.getByRole('heading', { name: 'Backpack' }).waitFor()
  await page.getByRole('tab', { name: 'Avatar frame' }).last().tap()
  await page.getByRole('button', { name: 'Wear', exact: true }).tap()
  await page.getByRole('button', { name: 'Wearing', exact: true }).waitFor()
  await expect
    .poll(async () => JSON.stringify(await peer.as(ANA, 'GET /api/user/mine')))
    .toContain('"avatarWidget":{"id":1001302')
})

test('a new purchase is in the backpack when the user returns to it from the store', async () => {
  const page = await open('/main/me-backpack?initial-index=1', { uid: ANA })
  await page.getByText('Moonlit', { exact: true }).first().waitFor()
  await page.getByRole('button', { name: 'Store', exact: true }).tap()
  await page.getByRole('button', { name: 'Buy' }).click({ delay: 500 })
  await page.getByText('Purchase successful').waitFor()
  await page.getByRole('button', { name: 'Back', exact: true }).last().tap()
  await page.getByRole('heading', { name: 'Store' }).waitFor({ state: 'detached' })
  await page.getByText('Royal wings', { exact: true }).first().waitFor()
})

test('a dealer who starts the application in the wallet also finds their gold tickets', async () => {
  peer.script('/api/user/mine', { delay: 1000 })
  const page = await open('/main/me-wallet?initial-index=2', { uid: CHLOE })
  await page.getByRole('tab', { name: 'Gold Ticket', selected: true }).waitFor()
})

test('a changed exchange rate shows in the open sheet before the user pays', async () => {
  const page = await open('/main/me-wallet', { uid: CHLOE })
  const confirm = page.getByRole('button', { name: 'Confirm' })
  await page.getByRole('tab', { name: 'Diamonds' }).tap()
  await page.getByRole('button', { name: /500/ }).last().tap()
  await page.getByRole('textbox').fill('12')
  peer.script('/api/revenue/purse/convertProportion', { data: { current: 510 } }, 2)
  await confirm.tap()
  await page.getByText('The price has changed').waitFor()
  await page.getByText('6,120', { exact: true }).waitFor()
  await confirm.tap()
  await confirm.waitFor({ state: 'detached' })
  expect(peer.requests('/api/revenue/purse/currency/switch')).toHaveLength(1)
})

test('a dealer sends coins to a user, who finds a receipt in the chat', async () => {
  // The first requests fail, so the page has to repeat them when it needs the data.
  for (const path of ['/api/revenue/purse/convertProportion', '/api/coin/dealer/get'])
    peer.script(path, { status: 503 }, 3)
  const page = await open(`/main/transfer?target-u-i-d=${ANA}`, { uid: CHLOE })
  const press = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  for (const key of ['0', '1', '2', 'Delete', '5', 'Transfer']) await press(key)
  await page.getByText('1,500').last().waitFor()
  await press('Confirm')
  await page.getByText('Successfully transferred to').waitFor()
  expect([(await purse(CHLOE)).goldenTicket, (await purse(ANA)).coin]).toEqual([485, 11_500])

  const chat = await open(`/main/p2p-chat?target-u-i-d=${CHLOE}&is-on-room=false`, { uid: ANA })
  await chat.getByText('1500').tap()
  await chat.getByText('1,500').waitFor()
})

test('an exchange on a web page shows in the wallet as soon as the page closes', async () => {
  const page = await open('/main', { uid: ANA })
  await page.getByRole('button', { name: 'Me', exact: true }).tap()
  await page.getByRole('button', { name: 'Wallet', exact: true }).tap()
  const wallet = page.frameLocator('iframe')
  await wallet.getByText('10,000').tap()
  const order = { method: 'POST', url: '/api/revenue/purse/currency/switch', param: { usdNum: 10, currencyType: 2 } }
  await wallet.locator('body').evaluate(`ask('apiCaller', ${JSON.stringify(order)})`)
  await page.goBack()
  await page.getByRole('button', { name: 'Diamonds' }).getByText('20,000').waitFor()
})
