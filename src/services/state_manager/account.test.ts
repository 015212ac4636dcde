// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CancelledError, overlay } from '#/overlay/overlay'
import { connectivity } from '#/platform/connectivity'
import { device } from '#/platform/device'
import { router } from '#/router/app_router'
import { UserApi } from '#/services/api/user_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { pay } from '#/services/payment/pay'
import { retryUntilAnswered } from '#/services/payment/retry_until_answered'
import { peer, signInAs } from '#/testing/test_peer'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'
import { Language, translateTo, translation } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { createToken, decrypt } from '../../../peer/seal'
import { AuthenticationController } from './authentication_controller'
import { authenticationIsLoginProvider, authenticationUIDProvider } from './authentication_state'
import { deviceDataProvider } from './device_data'
import { myUserInfoProvider } from './my_user_info'
import { userInfoProvider } from './people/user_info'
import { hasNetworkProvider } from './phone/has_network'
import { xTokenProvider } from './phone/runtime_info'

const log: string[] = []
const toasts = () => overlay.state.toasts.map(({ content }) => content)
const asked = () => peer.requests().map(({ path }) => path)
const stored = () => Object.keys(localStorage).filter((key) => key.includes('last_login'))

beforeEach(async () => {
  signInAs(0)
  log.length = 0
  overlay.state = { ...overlay.state, toasts: [] }
  Logger.isEnabled = true
  vi.spyOn(Logger, 'write').mockImplementation((level, record) => void log.push(`${level} ${record}`))
  vi.spyOn(connectivity, 'listen').mockReturnValue(() => {})
  vi.spyOn(console, 'error').mockReturnValue()
  await translateTo(Language.en)
  router.go('/login')
})
afterEach(() => vi.restoreAllMocks())

test('the first start requires a sign-in and sends no request', async () => {
  expect(await AuthenticationController.tryAutoLogin()).toBe('needLogin')
  expect(asked()).toEqual([])
})

test('a stored login is restored, and the server’s settings for this user are applied', async () => {
  signInAs(1002)
  peer.script('/api/client/init', {
    data: {
      isVersionAuditing: false,
      newBie: false,
      sendGiftByOneself: true,
      uids: '7,1002, 1003',
      userAppLanguage: 'ar',
    },
  })
  Logger.isEnabled = false
  expect(await AuthenticationController.tryAutoLogin()).toBe('ok')
  expect(myUserInfoProvider().value?.userBaseInfo.nick).toBe('Ben')
  expect(authenticationIsLoginProvider().state).toBe(true)
  expect(deviceDataProvider().isContainWithMyUID()).toBe(true)
  await vi.waitFor(() => expect([Logger.isEnabled, translation.state.language]).toEqual([true, 'ar']))
  expect(JSON.parse(peer.requests('/api/client/init')[0]!.body)).toMatchObject({ app: 'vomo', countryCode: null })
})

test.each([
  ['{"enable":"1"}', true],
  ['{"enable":1}', false],
  ['"1"', false],
  ['no JSON', false],
  ['', false],
])('with the remote configuration %s, logging is enabled: %s', async (data, isOn) => {
  signInAs(1002)
  await translateTo(Language.ar)
  Logger.isEnabled = !isOn
  peer.script('/api/system/config/getConfigById logger_config', { data })
  peer.script('/api/client/init', {
    data: { isVersionAuditing: false, newBie: false, sendGiftByOneself: true, userAppLanguage: 'fr' },
  })
  await deviceDataProvider().getClientInitData()
  await vi.waitFor(() => expect([Logger.isEnabled, translation.state.language]).toEqual([isOn, 'en']))
})

test('a late response doesn’t replace the profile from a newer one', async () => {
  signInAs(1002)
  const me = myUserInfoProvider()
  const { visitorNum } = await me.future
  peer.script('/api/user/mine', { delay: 100, data: me.value!.copyWith({ visitorNum: visitorNum + 1 }) })
  await Promise.all([me.syncMyUserInfo(), me.syncMyUserInfo()])
  expect(me.value!.visitorNum).toBe(visitorNum)
})

test('restoring the login can be repeated if the server was out of reach or busy', async () => {
  signInAs(1002)
  for (const path of ['/api/user/mine', '/api/client/init'])
    for (const failure of [{ status: 503 }, { code: 500 }, { code: 2009 }]) {
      peer.script(path, failure, 'status' in failure ? 3 : 1)
      await expect(AuthenticationController.tryAutoLogin()).rejects.toThrow()
    }
  expect(await AuthenticationController.tryAutoLogin()).toBe('ok')
  overlay.dismissAll({ force: true })
})

test('if the profile is refused, a sign-in is required, but the stored login stays', async () => {
  signInAs(1002)
  peer.script('/api/user/mine', { status: 403 })
  expect(await AuthenticationController.tryAutoLogin()).toBe('needLogin')
  expect(toasts()).toContain('Network abnormality, please try again later')
  expect(log.some((line) => line.startsWith('user event:auto_login_failed\nmsg:tryAutoLogin error'))).toBe(true)
  expect(stored()).toHaveLength(2)
})

test('the next user sees only their own profile, and passwords and tokens aren’t logged', async () => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  await SpUtil.setStringList('search_history', ['Cem'])
  await AuthenticationController.logout()
  expect(router.fullPath).toBe('/login')
  expect(stored()).toEqual([])
  expect(await SpUtil.getStringList('search_history', [])).toEqual([])

  const seen: unknown[] = []
  myUserInfoProvider().listen(({ value }) => seen.push(value?.userBaseInfo.nick))
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  expect(router.fullPath).toBe('/main')
  expect(new Set(seen)).toEqual(new Set([undefined, 'Ana']))
  expect(peer.requests('/api/user/mine')).toHaveLength(2)

  const token = createToken(1001, 'login')
  expect(localStorage.getItem('vomo.protected.last_login_token')).toBe(token)
  const preferences = Object.entries(localStorage).filter(([key]) => !key.startsWith('vomo.protected.'))
  expect(JSON.stringify([preferences, log])).not.toMatch(new RegExp(`123456|${token}`))
})

test('a sign-out deletes the stored login before the server has responded', async () => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  peer.script('/oauth2/logout', { delay: 200 })
  const left = AuthenticationController.logout()
  await vi.waitFor(() => expect(asked()).toContain('/oauth2/logout'))
  expect(stored()).toEqual([])
  expect(peer.requests('/oauth2/logout')[0]!.headers).toMatchObject({ 'pub-uid': '1002' })
  await left
})

test('a user who signs in while a sign-out is still running stays signed in', async () => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  peer.script('/oauth2/logout', { delay: 200 })
  const left = AuthenticationController.logout()
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  await left
  expect([authenticationUIDProvider().value, router.fullPath]).toEqual([1001, '/main'])
})

test('a sign-out rejects the user’s running actions, payments and queries', async () => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  for (const path of ['/api/user/modifyUser', '/api/revenue/bill', '/api/revenue/purse'])
    peer.script(path, { delay: 300, status: 503 })
  peer.script('/api/vip', { lose: 'request' }, 99)
  meWallerDataProvider().listen()
  const begun = Promise.allSettled([
    myUserInfoProvider().modifyUser({ nick: 'Benny' }),
    pay({ order: ['vip', 1], send: () => UserApi.buyVip(1), currency: 1, amount: 5 }),
    retryUntilAnswered(() => UserApi.getVip()),
  ])
  await vi.waitFor(() => expect(asked()).toContain('/api/user/modifyUser'))
  await AuthenticationController.logout()
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')

  const reason = new CancelledError()
  expect(await begun).toEqual([
    { status: 'rejected', reason },
    { status: 'rejected', reason },
    { status: 'rejected', reason },
  ])
  expect((await meWallerDataProvider().future)?.uid).toBe(1001)
  const askers = ['/api/user/modifyUser', '/api/revenue/bill', '/api/vip'].flatMap((path) => peer.requests(path))
  expect(new Set(askers.map(({ headers }) => Object(headers)['pub-uid']))).toEqual(new Set(['1002']))
})

test('a wrong password shows one toast, and nothing is stored', async () => {
  await AuthenticationController.loginWithPassword('966', '5550001', 'wrong')
  expect([router.fullPath, stored(), overlay.state.loading]).toEqual(['/login', [], null])
  expect(toasts()).toEqual(['Wrong phone number or password'])
})

test('the late response of a cancelled sign-in doesn’t replace the next one', async () => {
  peer.script('/oauth2/login', { delay: 300 })
  const givenUp = AuthenticationController.loginWithPassword('966', '5550002', '123456')
  await vi.waitFor(() => expect(asked()).toContain('/oauth2/login'))
  overlay.state.loading!.cancel!()
  await givenUp
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  await wait(400)
  expect([authenticationUIDProvider().value, (await myUserInfoProvider().future).userBaseInfo.nick]).toEqual([
    1001,
    'Ana',
  ])
})

test('a sign-in succeeds although the first requests after it fail', async () => {
  for (const path of ['/api/client/init', '/api/user/mine']) peer.script(path, { code: 1000 })
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  expect(router.fullPath).toBe('/main')
  expect((await myUserInfoProvider().future).userBaseInfo.nick).toBe('Ana')
})

test('two sign-outs at the same time without a network run as one', async () => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  hasNetworkProvider().state = false
  const go = vi.spyOn(router, 'go')
  await Promise.all([AuthenticationController.logout(), AuthenticationController.logout()])
  expect(stored()).toEqual([])
  expect(authenticationIsLoginProvider().state).toBe(false)
  expect(go).toHaveBeenCalledOnce()
  expect(log.filter((line) => line.includes('logout_failed'))).toHaveLength(1)
})

test.each([
  [{ status: 403 }, 'Network abnormality, please try again later'],
  [{ code: 1000, message: 'Not possible' }, 'Not possible'],
  [{ lose: 'reply' }, 'No response from the server. Check whether it went through before you try again'],
] as const)('if the account can’t be deleted, a toast says so after the sign-out: %j', async (step, told) => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  peer.script('/api/user/logoff', step)
  await AuthenticationController.logoff()
  expect(toasts().at(-1)).toBe(told)
  expect([stored(), router.fullPath]).toEqual([[], '/login'])
})

test('during a sign-out, no dialog says that the login is no longer valid', async () => {
  signInAs(1002)
  await AuthenticationController.tryAutoLogin()
  for (const path of ['/api/vip', '/oauth2/logout']) peer.script(path, { code: 8013, message: 'Signed in elsewhere' })
  await Promise.all([UserApi.getVip().catch(() => {}), AuthenticationController.logout()])
  expect(overlay.state.dialogs).toEqual([])
  peer.script('/oauth2/login', { code: 8013, message: 'Not you' })
  await AuthenticationController.loginWithPassword('966', '5550001', '123456')
  expect(overlay.state.dialogs.map(({ label }) => label)).toEqual(['Not you(8013)'])
  overlay.dismissAll({ force: true })
})

test('another user’s profile stays if loading it again fails', async () => {
  signInAs(1001)
  const ben = userInfoProvider(1002)
  ben.listen()
  expect((await ben.future)?.userBaseInfo.nick).toBe('Ben')
  peer.script('/api/user/get', { code: 1000 })
  await expect(ben.fetchLatest()).rejects.toThrow()
  expect(ben.value?.userBaseInfo.nick).toBe('Ben')
  await expect(userInfoProvider(9).future).rejects.toThrow('There is no such user')
})

test('the encrypted phone data is renewed after five minutes and after a failure', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(device, 'id').mockRejectedValueOnce(new Error('busy'))
  vi.spyOn(device, 'simCountryCode').mockResolvedValue('SA')
  await expect(xTokenProvider().future).rejects.toThrow('busy')
  const token = await xTokenProvider().future
  expect(JSON.parse(decrypt(token))).toMatchObject({ simCountryCode: 'SA', systemLanguage: 'en-US' })
  expect(await xTokenProvider().future).toBe(token)
  vi.advanceTimersByTime(300_000)
  vi.useRealTimers()
  const next = await xTokenProvider().future
  expect(next).not.toBe(token)
  expect(decrypt(next)).toBe(decrypt(token))
})
