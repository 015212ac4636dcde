import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

const notice = (text: string) => ({
  type: 'custom',
  data: JSON.stringify({
    type: 'SystemComplexIMMsg',
    payload: JSON.stringify({ titleMap: { en: text } }),
    timestamp: Date.now(),
  }),
})
const tell = (from: string, text: string) => peer.as(1001, 'RPC im/receive', { from, element: notice(text) })

test('system messages open from the message tab, and lead to parties', async () => {
  const page = await open('', { uid: 1001 })
  await page.getByRole('button', { name: 'Message', exact: true }).tap()
  await page.getByText('System', { exact: true }).tap()
  await page.getByRole('button', { name: 'Customer service' }).waitFor()

  await page.getByRole('button', { name: 'Handle now' }).tap()
  await page.getByRole('heading', { name: 'Edit Party' }).waitFor()
  await page.getByRole('button', { name: 'Back' }).last().tap()

  await tell('10000', 'This has just come')
  await page.getByRole('heading', { name: 'This has just come' }).waitFor()

  await page.getByRole('button', { name: 'Go to Party' }).tap()
  await expect.poll(() => peer.listeners('room:511')).toContain(1001)
})

test('older messages load while the user scrolls up, each of them once', async () => {
  for (let i = 1; i <= 45; i++) await tell('10009', `Notice ${i}`)
  const page = await open('/main/message-system-chat?target-u-i-d=10009&show-name=News', { uid: 1001 })
  await page.getByRole('heading', { name: 'Notice 45', exact: true }).waitFor()
  const first = page.getByRole('heading', { name: 'Notice 1', exact: true })
  await expect
    .poll(async () => {
      await page.getByRole('log').getByRole('heading').first().scrollIntoViewIfNeeded()
      return first.count()
    })
    .toBe(1)
  const titles = await page.getByRole('log').getByRole('heading').allInnerTexts()
  expect(titles).toEqual(Array.from({ length: 45 }, (_, i) => `Notice ${i + 1}`))
})
