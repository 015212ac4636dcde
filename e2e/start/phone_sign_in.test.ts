import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'

test.each(['en', 'ar'] as const)('a user signs in by phone and sees the rooms (%s)', async (language) => {
  const tr = textIn(language)
  const page = await open('', { language })
  const tap = (name: string) =>
    page
      .getByRole('button', { name: tr(name), exact: true })
      .last()
      .tap()
  await tap('Phone Number')
  await tap('Agree to Continue')
  await page.getByPlaceholder(tr('Phone Number')).fill('555-0001')
  await tap('Next')
  await page.getByPlaceholder(tr('Enter password')).fill('123456')
  await tap('Next')
  const room = page.getByText("Ana's room", { exact: true })
  await room.waitFor()
  expect(peer.requests('/oauth2/login')).toHaveLength(1)

  await page.reload()
  await room.waitFor()
})

test('a phone number can be from any supported country, even if their list failed to load at first', async () => {
  peer.script('/country-list/hot', { status: 404 }, 2)
  const page = await open('/login/enter-phone?country-i-s-o-code=SA')
  await expect.poll(() => peer.requests('/country-list/hot').length).toBeGreaterThan(0)
  await page.getByRole('button', { name: 'Select Region +966' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: 'refresh' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Egypt +20' }).tap()
  await page.getByRole('button', { name: 'Select Region +20' }).waitFor()
})
