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

test('servers that allow no web page still play the film of a gift and take a picture', async () => {
  const page = await signIn()
  await room(page).tap()
  await expect.poll(() => peer.listeners('room:500')).toContain(1001)
  const gift = { roomId: '500', giftId: 302, giftCount: 1, comboId: '', comboCount: 1, giftSource: 1, sendType: 1 }
  await peer.as(1001, 'POST /api/room/mic/up', { roomId: '500', position: 0 })
  await peer.as(1011, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  await peer.as(1011, 'POST /api/gift/send', { ...gift, targetUids: [1001] })
  await page.locator('.pointer-events-none > canvas').waitFor()

  await page.goto(`${peer.origin}/#/main/report?target-id=1002&report-type=2`)
  await page.reload()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Album', exact: true }).tap()
  await (await chooser).setFiles('public/assets/images/appicon.webp')
  await page.getByRole('textbox').fill('Too loud')
  await page.getByRole('radio', { name: 'Politics' }).tap()
  await page.getByRole('button', { name: 'Submit', exact: true }).tap()
  await expect.poll(() => peer.requests('/api/report')).toHaveLength(1)
  const { photosList } = JSON.parse(peer.requests('/api/report')[0]!.body)
  expect((await fetch(`${peer.origin}/uploads/${photosList[0]}`)).status).toBe(200)
})
