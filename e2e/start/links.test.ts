import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { beAndroid } from '../kit/android_phone'
import { open, peer } from '../kit/open'

/** Starts the application on a phone by the link of a campaign, and then opens another page. */
async function openByLink(link: string, next: string): Promise<Page> {
  const page = await open('', { before: beAndroid })
  const event = ['AppsFlyerPlugin.conversion_callback', { data: { deep_link_value: link } }] as const
  await expect.poll(() => page.evaluate(([name, data]) => window.phoneEvent(name, data), event)).toBe(true)
  await expect.poll(() => page.evaluate(() => localStorage.getItem('preferences deep_link_content'))).toContain(link)
  await page.goto(`${peer.origin}/#${next}`)
  await page.reload()
  return page
}

test('an invited user finds the invitation code in the form for the new profile', async () => {
  const page = await openByLink('vomo://x/invitationCode?value=AB12', '/login/perfect-info?country-i-s-o-code=SA')
  const field = page.getByPlaceholder('Invitation code')
  await expect.poll(() => field.inputValue()).toBe('AB12')
  expect(await field.isEditable()).toBe(false)
})

test('a link that was opened before the sign-in is followed after it, and only once', async () => {
  const account = 'area-code=966&phone=5550001&enter-password-type=login&country-code=SA'
  const page = await openByLink('vomo:///main/voice-room?roomId=500', `/login/enter-password?${account}`)
  await page.getByPlaceholder('Enter password').fill('123456')
  await page.keyboard.press('Enter')
  await expect.poll(() => peer.requests('/api/room/inRoom').length).toBe(1)
  expect(JSON.parse(peer.requests('/oauth2/login')[0]!.body).appsflyerCallBackParams).toContain('roomId=500')

  await page.reload()
  await page.getByText("Ana's room", { exact: true }).waitFor()
  expect(peer.requests('/api/room/inRoom')).toHaveLength(1)
})
