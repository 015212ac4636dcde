import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { decrypt as unseal } from '../../peer/seal'
import { beAndroid } from '../kit/android_phone'
import { open, peer } from '../kit/open'

const room = (page: Page) => page.getByText("Ana's room", { exact: true })

/** Signs in as Ana on a phone, and waits for the home page. */
async function signIn() {
  const form = '/login/enter-password?area-code=966&phone=5550001&enter-password-type=login&country-code=SA'
  const page = await open(form, { before: beAndroid })
  await page.getByRole('textbox').fill('123456')
  await page.keyboard.press('Enter')
  await room(page).waitFor()
  return page
}

test('on a phone, the session survives a restart, and its token is stored only in the key store', async () => {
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
  expect(await page.evaluate(() => window.nativeCalls)).toContain('FirebaseCrashlytics.setUserId {"userId":"1001"}')
})

test('if the web view can’t find the server, the phone itself opens the long link', async () => {
  const data = `${peer.origin.replace('http://127.0.0.1', 'ws://hidden.test')}/link`
  peer.script('/config/long-link-url', { data }, 9)
  await signIn()
  await expect.poll(() => peer.listeners('global:1001')).toEqual([1001])
})

test('pages begin below the phone’s status bar', async () => {
  const page = await open('/login/enter-phone?country-i-s-o-code=SA', { before: beAndroid })
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 24 } })
  const title = page.locator('header').last()
  await expect.poll(() => title.evaluate((box) => getComputedStyle(box).paddingTop)).toBe('24px')
})

test('a tap on a notification opens its page', async () => {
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

test('without Firebase settings, notifications aren’t registered, and the user is asked only once', async () => {
  const page = await signIn()
  const calls = () => page.evaluate(() => window.nativeCalls.map((call) => call.split(' ')[0]))
  const count = async (name: string) => (await calls()).filter((call) => call === name).length
  await expect.poll(() => count('FirebaseCrashlytics.didCrashOnPreviousExecution')).toBe(3)
  expect(await count('PushNotifications.requestPermissions')).toBe(1)
  expect(await count('PushNotifications.register')).toBe(0)
})

test('a service keeps the application alive while the user listens, and ends with it', async () => {
  const page = await signIn()
  const calls = () => page.evaluate(() => window.nativeCalls)
  const back = () => page.evaluate(() => window.phoneEvent('App.backButton', {}))
  await page.getByText('Morning coffee', { exact: true }).first().tap()
  await expect.poll(async () => (await calls()).join()).toMatch(/startForegroundService [^ ]*"serviceType":2}/)
  await page.getByRole('heading', { name: 'Morning coffee', exact: true }).waitFor()
  await back()
  await page.getByRole('dialog').getByRole('button', { name: 'Keep', exact: true }).tap()
  await page.getByRole('heading', { name: 'Morning coffee', exact: true }).waitFor({ state: 'detached' })
  const end = ['ForegroundService.stopForegroundService {}', 'App.exitApp {}']
  const leave = async () => {
    await back() // two presses without a pause close the application
    return (await calls()).slice(-2)
  }
  await expect.poll(leave).toEqual(end)
})

test('a link in another application opens its page', async () => {
  const page = await signIn()
  const open = () => page.evaluate(() => window.phoneEvent('App.appUrlOpen', { url: 'vomo:///main/setting' }))
  await expect.poll(open).toBe(true)
  await page.getByRole('heading', { name: 'Settings', exact: true }).waitFor()
})

test('analytics receive the names of the pages that are counted', async () => {
  const page = await signIn()
  for (const path of ['setting', 'revenue_records']) {
    const open = () => page.evaluate((url) => window.phoneEvent('App.appUrlOpen', { url }), `vomo:///main/${path}`)
    await expect.poll(open).toBe(true)
  }
  const screens = () => page.evaluate(() => window.nativeCalls.filter((call) => call.startsWith('FirebaseAnalytics')))
  await expect.poll(screens).toEqual(['FirebaseAnalytics.setCurrentScreen {"screenName":"revenue_records"}'])
})

test('a phone lists its music without a file dialog', async () => {
  const page = await signIn()
  await page.goto(`${peer.origin}/#/main/room_music_my_local_music_list`)
  await page.reload()
  await page.getByText('Song.mp3').waitFor()
  await page.getByText('01:05').waitFor()
})

test('if the servers allow no web pages, the film of a gift still plays, and pictures can be uploaded', async () => {
  const page = await signIn()
  await room(page).tap()
  await expect.poll(() => peer.listeners('room:500')).toContain(1001)
  await page.getByText('Joined room').waitFor() // the page is complete after this
  const gift = { roomId: '500', giftId: 302, giftCount: 1, comboId: '', comboCount: 1, giftSource: 1, sendType: 1 }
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
