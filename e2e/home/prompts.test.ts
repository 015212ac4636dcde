import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

test('a new user gets a welcome gift, and is taken to a room', async () => {
  const prize = { resourceId: 1, prizeIcon: `${peer.origin}/demo/gifts/rose.webp`, goodsConsumeType: 1, amount: 20 }
  peer.script('/api/reward/pack/get', { data: { id: 1, deleteFlag: 0, resourceVOList: [prize] } })
  const page = await open('/main?is-new-user=true', { uid: 1001 })
  await page.getByText('x20').waitFor()
  await page.getByRole('button', { name: 'Claim' }).tap()
  await page.getByRole('button', { name: 'Go to make friends' }).tap()
  await expect.poll(() => peer.requests('/api/room/inRoom').length, { timeout: 10_000 }).toBe(1)
})

test('a recommended room is offered only when the user is back on the home page, and can be declined', async () => {
  const timesCount = [{ timer: 1, count: 1 }]
  peer.script('/api/strategyPush/getStrategyPushConfig', { data: [{ eventType: 'RECOMMEND_IN_ROOM', timesCount }] })
  const page = await open('/main', { uid: 1002 })
  await page.getByRole('button', { name: 'Search', exact: true }).tap()
  await expect.poll(() => peer.requests('/api/strategyPush/getStrategyPush').length, { timeout: 10_000 }).toBe(1)
  await page.getByRole('button', { name: 'Back' }).tap()
  const offer = page.getByRole('dialog', { name: "Ana's room" })
  await offer.getByRole('button', { name: 'Join now 3s' }).waitFor()
  await offer.getByRole('button', { name: 'Close' }).tap()
  await offer.waitFor({ state: 'detached' })
  expect(peer.requests('/api/room/inRoom')).toEqual([])
})
