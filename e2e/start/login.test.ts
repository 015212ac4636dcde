import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'

const actionsOn = (page: Page, language = 'en') => {
  const tr = textIn(language)
  return {
    tap: (name: string) =>
      page
        .getByRole('button', { name: tr(name), exact: true })
        .last()
        .tap(),
    type: (field: string, text: string) =>
      page
        .locator('input')
        .and(page.getByLabel(tr(field)).or(page.getByPlaceholder(tr(field))))
        .last()
        .fill(text),
  }
}
const picture = 'public/assets/images/appicon.webp'
const bodyOf = (path: string) => JSON.parse(peer.requests(path).at(-1)!.body)
const rooms = (page: Page) => page.getByText("Ana's room", { exact: true }).waitFor()

test.each(['en', 'ar'] as const)('a new phone number signs up, and creates a profile (%s)', async (language) => {
  const page = await open('', { language })
  const { tap, type } = actionsOn(page, language)
  await page.getByRole('checkbox').tap()
  await tap('Phone Number')
  await type('Phone Number', '٥٥٥-8888')
  await tap('Next')
  await tap('Via SMS')
  await type('Enter verfication code', '9999')
  await page.locator('[aria-invalid=true]').waitFor()
  await type('Enter verfication code', '1234')
  await type('Enter password', 'secret1')
  await tap('Next')

  await type('Nick name', 'Nadia')
  await page.keyboard.press('Escape')
  await page.getByText(textIn(language)('Press again to exit')).waitFor()
  await tap('Female')
  await tap('Birthday')
  await tap('Confirm')
  const pixel = 'R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'
  const gif = { name: 'me.gif', mimeType: 'image/gif', buffer: Buffer.from(pixel, 'base64') }
  for (const file of [picture, gif]) {
    await tap('Profile Photo')
    const chooser = page.waitForEvent('filechooser')
    await tap('Album')
    await (await chooser).setFiles(file)
  }
  await page.getByText(textIn(language)('VIP1 or higher can set GIF avatar')).waitFor()
  await tap('Finish')
  await rooms(page)

  expect(bodyOf('/oauth2/login')).toMatchObject({
    code: '5558888',
    areaCode: '966',
    smsCode: '1234',
    countryCode: 'SA',
  })
  const { avatar, ...profile } = bodyOf('/api/user/complete')
  expect(profile).toMatchObject({
    nick: 'Nadia',
    gender: 2,
    birth: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    code: 'SA',
  })
  const stored = await fetch(`${peer.origin}/uploads/${avatar}`)
  expect(Buffer.from(await stored.arrayBuffer())).toEqual(await readFile(picture))
})

test('a new Google user creates a profile, even if a response gets lost, and later signs in directly', async () => {
  for (const isNew of [true, false]) {
    const page = await open()
    const { tap, type } = actionsOn(page)
    await tap('Sign in with Google')
    await tap('Agree to Continue')
    if (isNew) {
      await type('Nick name', 'Somebody')
      await type('Invitation code', 'nobody’s')
      await tap('Birthday')
      await tap('Confirm')
      await tap('Finish')
      await tap('Cancel')
      expect(peer.requests('/api/user/complete')).toHaveLength(0)
      peer.script('/api/user/complete', { lose: 'reply' })
      await tap('Finish')
      await tap('Confirm')
    }
    await rooms(page)
  }
  expect(peer.requests('/api/user/complete')).toHaveLength(1)
})

test('a forgotten password can be replaced, and the phone number may start with a zero', async () => {
  const page = await open('/login/enter-phone?country-i-s-o-code=SA')
  const { tap, type } = actionsOn(page)
  await type('Phone Number', '0555 0001')
  await tap('Next')
  await tap('Forgot password?')
  await tap('Via SMS')
  await type('Enter verfication code', '1234')
  for (const title of ['Reset your password', 'Enter your']) {
    await page.getByRole('heading', { name: title }).waitFor()
    await type('Enter password', 'another')
    await tap('Next')
    if (title === 'Reset your password') await page.getByText('Success').waitFor()
  }
  await rooms(page)
})

test('a user confirms the old and the new phone number to change it', async () => {
  const old = 'area-code=966&phone=5550001&purpose=change-phone-verify&get-s-m-s-type=sms&country-i-s-o-code=SA'
  const page = await open(`/login/enter-code?${old}&bind=true`, { uid: 1001 })
  const { tap, type } = actionsOn(page)
  await type('Enter verfication code', '1234')
  for (const [number, message] of [
    ['0555 0002', 'This cell phone number has been used by another account'],
    ['0555 8888', 'Requested, please be patient.'],
  ] as const) {
    await type('Phone Number', number)
    await tap('Next')
    if (number === '0555 8888') await tap('Via SMS')
    await page.getByText(message).waitFor()
  }
  peer.script('/oauth2/replacement/phone', { code: 1000, message: 'This number is blocked' })
  await type('Enter verfication code', '1234')
  await page.locator('[aria-invalid=true]').waitFor()
  await type('Enter verfication code', '1234')
  await page.getByText('Successfully bound').waitFor()
  expect(bodyOf('/oauth2/replacement/phone')).toMatchObject({ phone: '5558888', areaCode: '966', passwd: '' })
})

test('a Google user adds a phone number and a password, and can then sign in with them', async () => {
  const google = { code: 'somebody', loginType: 7, passwd: '', smsCode: '', areaCode: '' }
  const { uid } = await peer.as<{ uid: number }>(0, 'POST /oauth2/login', google)
  await peer.as(uid, 'POST /api/user/complete', { nick: 'Gina', gender: 2 })
  const page = await open('/main/setting/me-set-account-security', { uid })
  const { tap, type } = actionsOn(page)
  await page.getByRole('button', { name: 'Phone Not bound' }).tap()
  await type('Phone Number', '5558888')
  await tap('Next')
  await tap('Via SMS')
  await type('Enter verfication code', '1234')
  await type('Enter password', 'secret1')
  await tap('Next')
  await page.getByRole('button', { name: 'Phone +966 5558888' }).waitFor()
  expect(await peer.as(0, 'GET /api/user/hasUser', { phone: '5558888', areaCode: '966' })).toMatchObject({
    hasUser: true,
  })
})

test('a user who goes back before setting a password is signed out, and can continue later', async () => {
  const page = await open('/login/enter-phone?country-i-s-o-code=SA')
  const { tap, type } = actionsOn(page)
  const enterCode = async () => {
    await type('Phone Number', '5558888')
    await tap('Next')
    await tap('Via SMS')
    await type('Enter verfication code', '1234')
  }
  await enterCode()
  await page.getByRole('heading', { name: 'Create your password' }).waitFor()
  await page.keyboard.press('Escape')
  await tap('Phone Number')
  await tap('Agree to Continue')
  expect(await page.evaluate(() => localStorage.getItem('vomo.protected.last_login_token'))).toBeNull()

  await enterCode()
  for (const title of ['Reset your password', 'Enter your']) {
    await page.getByRole('heading', { name: title }).waitFor()
    await type('Enter password', 'secret1')
    await tap('Next')
  }
  await page.getByPlaceholder('Nickname').waitFor()
})

test('if the server fails, the user stays on the page and sees a message', async () => {
  const page = await open('/login/enter-phone?country-i-s-o-code=SA')
  const { tap, type } = actionsOn(page)
  await type('Phone Number', '5558888')
  peer.script('/api/user/hasUser', { status: 503 }, 3)
  await tap('Next')
  await page.getByText('Network abnormality, please try again later').waitFor()

  peer.script('/oauth2/sendSms', { code: 1000, message: 'No codes today' })
  await tap('Next')
  await tap('Via SMS')
  await page.getByText('No codes today').waitFor()
  await page.getByRole('button', { name: 'Resend' }).waitFor()
  expect(await page.getByText('has been sent').count()).toBe(0)
})
