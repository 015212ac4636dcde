import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

const [ANA, BEN, UNA, ZOE] = [1001, 1002, 1020, 1023]
const coins = async (uid: number) => ((await peer.as(uid, 'GET /api/revenue/purse')) as { coin: number }).coin

test('after a swipe, the displayed grade, price and duration are bought, and only once', async () => {
  const page = await open('/main/me-aristocracy', { uid: ANA })
  await page.getByRole('button', { name: '1K /7 days' }).tap()
  await page.getByRole('button', { name: '3.6K /30 days' }).tap()
  await page.getByRole('tab', { name: 'Viscount' }).tap()
  await page.getByRole('button', { name: '2K /7 days' }).waitFor()
  peer.script('/api/aristocracy/buy', { lose: 'reply' })
  await page.getByRole('button', { name: 'Buy', exact: true }).tap()
  await page.getByText('You will spend 2K gold coins to activate Viscount for 7 days.').waitFor()
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await page.getByText('Time left: 6 day').waitFor()
  const orders = peer.requests('/api/aristocracy/buy').map(({ body }) => JSON.parse(body))
  expect([orders, await coins(ANA)]).toEqual([[{ aristocracyId: 2, gradeId: 20, targetUid: null }], 8000])
})

test('a new badge shows after the user has sent a membership, and leads to the choice of badges to wear', async () => {
  const page = await open('/main/me-vip', { uid: BEN })
  await page.getByRole('button', { name: 'Send', exact: true }).tap()
  await page.getByPlaceholder('Input User ID').fill(`${ANA}`)
  await page.getByRole('button', { name: 'Search' }).tap()
  const badge = { id: '203', medalType: 2, medalName: 'Rose garden', obtainTime: Date.now(), expireTime: -1 }
  peer.push(`global:${BEN}`, 'GlobalCommonReceiveBadgeEvent', badge)
  await page.getByRole('dialog', { name: 'Send to friends' }).getByRole('button', { name: 'Send' }).tap()
  const preview = page.getByRole('dialog', { name: 'Rose garden' })
  await preview.getByText('Perpetually valid').waitFor()
  expect(await coins(BEN)).toBe(10_000 - 1200)

  await preview.getByRole('button', { name: 'Check it out' }).tap()
  await page.getByRole('tab', { name: 'Gifts', selected: true }).waitFor()
  await page.getByRole('button', { name: 'Wear' }).tap()
  await page.getByRole('button', { name: 'Bear hug', pressed: false }).tap()
  await page.getByRole('button', { name: 'Save' }).tap()
  await page.getByRole('button', { name: 'Wear' }).waitFor()
  expect(JSON.parse(peer.requests('/api/medal/wear')[0]!.body)).toEqual({ medalIds: ['204'] })

  await page.getByRole('button', { name: 'Bear hug' }).tap()
  const stages = page.getByRole('dialog', { name: 'Bear hug' })
  for (const stage of ['Receive 200 teddies', 'Receive 10 teddies']) {
    await stages.getByRole('button', { name: stage }).tap()
    const isInView = async () => {
      const { x = -1, width = 0 } = (await stages.getByText(stage).boundingBox()) ?? {}
      return x >= 0 && x + width <= page.viewportSize()!.width
    }
    await expect.poll(isInView).toBe(true)
  }
})

test('everybody sees that an emperor is online, and a ban is paid off once despite a lost response', async () => {
  const home = await open('', { uid: ANA })
  await expect.poll(() => peer.listeners('global')).toEqual([ANA])
  const page = await open('/main/me-vip', { uid: UNA })
  await home.getByRole('button', { name: 'Una Emperor is online' }).waitFor()
  const sheet = page.getByRole('dialog', { name: 'Lifting the ban' })
  const find = async (uid: number) => {
    await page.getByRole('button', { name: 'Lifting the ban' }).first().tap()
    await sheet.getByPlaceholder('Input User ID').fill(`${uid}`)
    await sheet.getByRole('button', { name: 'Search' }).tap()
  }
  await find(ZOE)
  peer.script('/api/vip/unblock', { lose: 'reply' })
  await sheet.getByRole('button', { name: 'Confirm' }).tap()
  await sheet.waitFor({ state: 'detached' })
  expect([peer.requests('/api/vip/unblock').length, await coins(UNA)]).toEqual([1, 8000])

  await find(ZOE)
  await sheet.getByText('Status is normal').waitFor()
  expect(await sheet.getByRole('button', { name: 'Confirm' }).isDisabled()).toBe(true)
})
