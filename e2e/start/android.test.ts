import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open as unseal } from '../../peer/seal'
import { beAndroid } from '../kit/android_phone'
import { open, peer } from '../kit/open'

const room = (page: Page) => page.getByText("Ana's room", { exact: true })

/** Opens the home of Ana on a phone. */
async function signIn() {
  const form = '/login/enter-password?area-code=966&phone=5550001&enter-password-type=login&country-code=SA'
  const page = await open(form, { before: beAndroid })
  await page.getByRole('textbox').fill('123456')
  await page.keyboard.press('Enter')
  await room(page).waitFor()
  return page
}

test('on a phone the login survives a restart, and its token stands in the key store only', async () => {
  const page = await signIn()
  await page.reload()
  await room(page).waitFor()
  expect(peer.requests('/oauth2/login')).toHaveLength(1)

  const stored = await page.evaluate(() => Object.entries(localStorage))
  const withToken = stored.filter(([, value]) => /^"?1001\./.test(value)).map(([key]) => key)
  expect(withToken).toEqual(['key store capacitor-storage_last_login_token'])
  expect(stored).toContainEqual(['preferences last_login_uid', '1001'])

  const { headers } = peer.requests('/api/user/mine').at(-1)!
  expect(headers).toMatchObject({ appversion: '2.1.0', 'pub-uid': '1001' })
  expect(JSON.parse(unseal((headers as Record<string, string>)['x-auth-token']!))).toMatchObject({
    simCountryCode: 'SA',
    deviceID: 'id of this phone',
    os: 'android null|null|null|null|13|33|null',
    appVersionCode: '2.1.0+210',
  })
  expect(await page.evaluate(() => (window as unknown as { nativeCalls: string[] }).nativeCalls)).toContain(
    'FirebaseCrashlytics.setUserId {"userId":"1001"}',
  )
})

test('pages begin beneath the status bar of the phone', async () => {
  const page = await open('/login/enter-phone?country-i-s-o-code=SA', { before: beAndroid })
  const title = page.locator('header')
  await expect.poll(() => title.evaluate((box) => getComputedStyle(box).paddingTop)).toBe('24px')
})

test('a tapped notification leads to its page', async () => {
  const page = await signIn()
  const notification = { data: { ext: JSON.stringify({ pushId: '7', jumpUrl: 'vomo:///main/setting' }) } }
  const tap = () =>
    page.evaluate((event) => window.phoneEvent('PushNotifications.pushNotificationActionPerformed', event), {
      actionId: 'tap',
      notification,
    })
  await expect.poll(tap).toBe(true)
  await page.getByRole('heading', { name: 'Settings', exact: true }).waitFor()
  expect(peer.requests('/api/statistics/pushClick')).toHaveLength(1)
})

test('a phone lists its music by itself', async () => {
  const page = await signIn()
  await page.goto(`${peer.origin}/#/main/room_music_my_local_music_list`)
  await page.reload()
  await page.getByText('Song.mp3').waitFor()
  await page.getByText('01:05').waitFor()
})
