// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { envProvider } from '#/config/env'
import { overlay } from '#/overlay/overlay'
import { hostResolver } from '#/platform/host_resolver'
import { network } from '#/platform/network'
import { act, ask } from '#/services/actions'
import { ConfigApi } from '#/services/api/config_api'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { UserApi } from '#/services/api/user_api'
import { authenticationIsLoginProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { HasNetwork, hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { countTraffic } from '#/services/traffic_stats/count_traffic'
import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import { peer, signInAs } from '#/testing/test_peer'
import { Logger } from '#/utils/logger/logger'
import { syncServerClock } from '#/utils/server_clock'
import { DAY } from '#/utils/time'
import { version } from '../../../package.json'
import { request } from './api_client'
import { HttpError, OfflineError, UnknownOutcomeError } from './http_client'
import { kpzManager } from './kpz_manager'
import { generateSign } from './signing_stage'

const get = (path: string) => request({ method: 'GET', path, sending: 'repeatable' })
const headersOf = (path: string) => peer.requests(path).map(({ headers }) => headers as Record<string, string>)
const toasts = () => overlay.state.toasts.map(({ content }) => content)
const dialogs = () => overlay.state.dialogs.map(({ label }) => label)
afterEach(() => {
  overlay.dismiss()
  overlay.dismissAll({ force: true })
  overlay.state = { ...overlay.state, toasts: [] }
  vi.restoreAllMocks()
})

// The expected digests come from another tool: `printf %s pageNum1pageSize20secretRq5tZc83wLpxVn2Kev500 | md5sum`.
test.each([
  [{ pageNum: 1, pageSize: 20, v: '500' }, '7dcc2f3618713894c9c6e1b52eefdd0d'],
  [
    { v: '7', comboId: null, Zx: true, 'a-b': [1, { c: 'd e' }], name: 'Zoë!' }, // Zxtrueab1cdecomboIdnullnameZoësecret…v7
    '096dd60b2c761743585aa8484243f00c',
  ],
])('the signature of %j is right', (parameters, digest) => expect(generateSign(parameters)).toBe(digest))

test('requests carry the server’s time, and the user’s id and token only while somebody is signed in', async () => {
  peer.shiftClock(3_600_000)
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(570) // 9.5 hours behind UTC
  await UserApi.getMyUserInfo()
  await UserApi.getMyUserInfo()
  const [first, second] = headersOf('/api/user/mine')
  expect(Number(second!.v) - Number(first!.v)).toBeGreaterThan(3_590_000)
  expect(second).toMatchObject({ 'pub-uid': '1001', applanguage: 'en', appversion: version, timezone: '-9' })
  expect(second!['oauth-token']).toMatch(/^1001\./)

  signInAs(0)
  await ConfigApi.getConfigId('x')
  const [stranger] = headersOf('/api/system/config/getConfigById')
  expect(Object.keys(stranger!)).not.toEqual(expect.arrayContaining(['pub-uid']))
  expect(Object.keys(stranger!)).not.toEqual(expect.arrayContaining(['oauth-token']))
})

test.each([{ status: 401 }, { code: 1000, message: 'Too old' }])(
  'a request that is rejected because the phone’s clock is wrong is sent once more with the right time: %j',
  async (refusal) => {
    syncServerClock(null)
    peer.shiftClock(3_600_000)
    peer.script('/api/vip', refusal)
    expect(await UserApi.getVip()).toMatchObject({ userVipInfo: { level: 0 } })
    const [first, second] = headersOf('/api/vip')
    expect(Number(second!.v) - Number(first!.v)).toBeGreaterThan(3_590_000)
    peer.script('/api/vip', refusal)
    await expect(UserApi.getVip()).rejects.toThrow()
  },
)

test('a lost response stays lost when another request corrects the clock meanwhile', async () => {
  const lose = async (path: string, ask: () => Promise<unknown>) => {
    syncServerClock(null)
    peer.shiftClock(3_600_000)
    peer.script(path, { delay: 200, lose: 'reply' })
    const lost = ask().catch((error) => error)
    await vi.waitFor(() => expect(peer.requests(path)).toHaveLength(1))
    await UserApi.getMyUserInfo()
    return lost
  }
  expect(await lose('/api/vip', UserApi.getVip)).toMatchObject({ userVipInfo: { level: 0 } })
  expect(await lose('/api/vip/buy', () => UserApi.buyVip(1))).toBeInstanceOf(UnknownOutcomeError)
})

test.each([[[]], [['500']], [['500', '501']]])('a list in the query is sent and signed: %j', async (seen) => {
  await HomeApi.homeRecommendList(1, null, seen)
  expect(peer.requests('/api/home/room/recommend')[0]!.query.match(/exposureRoomList/g) ?? []).toHaveLength(seen.length)
})

test('equal requests have different signatures, even when the server’s time goes back', async () => {
  syncServerClock(null)
  const time = Date.now() + 30 * DAY
  const clock = vi.spyOn(Date, 'now')
  const post = () => request({ method: 'POST', path: '/api/room/mode/get', body: {}, sending: 'repeatable' })
  for (const lead of [0, 5000, 0]) {
    clock.mockReturnValue(time + lead)
    await Promise.all([post(), post()])
  }
  expect(new Set(headersOf('/api/room/mode/get').map(({ b }) => b)).size).toBe(6)
})

test('a request to a busy server is retried with a new signature, a refused request isn’t', async () => {
  await new Promise<unknown>(countTraffic) // waits until the requests of earlier tests are counted
  const count = vi.spyOn(trafficStatsStore, 'recordHttpRequest')
  peer.script('/api/vip', { status: 503 }, 2)
  expect(await UserApi.getVip()).toMatchObject({ userVipInfo: { level: 0 } })
  expect(new Set(headersOf('/api/vip').map(({ b }) => b)).size).toBe(3)
  await vi.waitFor(() => expect(count.mock.calls.map(([{ isRetry }]) => isRetry)).toEqual([false, true, true]), 3000)

  peer.script('/api/vip', { status: 403 })
  await expect(UserApi.getVip()).rejects.toThrow('http status 403')
  peer.script('/api/vip', { code: 500 })
  await expect(UserApi.getVip()).rejects.toBeInstanceOf(HttpError)
  expect(peer.requests('/api/vip')).toHaveLength(5)
})

test('the login page of a Wi-Fi network counts as no response', async () => {
  const fetch = vi.spyOn(network, 'fetch')
  const putPage = () => fetch.mockResolvedValueOnce(new Response('<h1>Welcome to our Wi-Fi</h1>'))
  putPage()
  expect(await UserApi.getVip()).toMatchObject({ userVipInfo: { level: 0 } })
  putPage()
  await expect(RoomApi.luckyBagSend({ roomId: '500', type: 0, gold: 1, numberOfRecipients: 1, countdown: 1 }))
    .rejects // the server may have carried it out
    .toBeInstanceOf(UnknownOutcomeError)
})

test.each([
  [{ status: 503 }, 'Network abnormality, please try again later'],
  [{ code: 777 }, 'Operation failed'],
  [{ code: 777, message: 'He is the owner' }, 'He is the owner'],
])('a failed action shows one toast: %j', async (step, word) => {
  peer.script('/api/room/kick/out', step, 3)
  expect([await RoomApi.kickOutRoom(1002, '500', 1), toasts()]).toEqual([false, [word]])
})

test('a user who cancels the loading view aborts the request and its retries', async () => {
  peer.script('/api/room/get/info', { status: 503, delay: 50 }, 3)
  const asked = ask(RoomApi.getRoomInfo('500'))
  await vi.waitFor(() => expect(peer.requests('/api/room/get/info')).toHaveLength(1))
  overlay.state.loading!.cancel!()
  expect(await asked).toBeUndefined()
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect([peer.requests('/api/room/get/info').length, toasts()]).toEqual([1, []])
})

test.each([
  [{ lose: 'reply' }, true],
  // From a gateway, which may have passed the request on to the server.
  ...[408, 499, 502, 504, 522].map((status) => [{ status }, true] as const),
  ...[403, 500, 503].map((status) => [{ status }, false] as const),
] as const)('a payment is sent only once after %j; its outcome is unknown: %s', async (step, isUnknown) => {
  const orders = { '/api/vip/buy': () => UserApi.buyVip(1), '/api/vip/unblock': () => UserApi.vipUnBlock(1023) }
  for (const [path, order] of Object.entries(orders)) {
    peer.script(path, step)
    const error = await order().catch((error) => error)
    expect(error).toBeInstanceOf(HttpError)
    expect(error instanceof UnknownOutcomeError).toBe(isUnknown)
    expect(peer.requests(path)).toHaveLength(1)
  }
})

test('if the phone can’t look up the host, the retry uses an address from public name servers', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true })
  peer.script('/api/system/config/getConfigById', { data: '{"uids":["1001"]}' })
  await kpzManager.loadConfig()
  const { port } = new URL(peer.origin)
  const env = envProvider()
  env.state = { ...env.state, apiBaseUrl: `http://api.invalid:${port}/tesk` }
  const getIp = vi.spyOn(hostResolver, 'getIp').mockImplementation(async (host) => {
    const { fetch } = network
    vi.spyOn(network, 'fetch').mockImplementation((url, init) => fetch(`${url}`.replace(host, '127.0.0.1'), init))
    return '127.0.0.1'
  })
  expect(await UserApi.getVip()).toMatchObject({ userVipInfo: { level: 0 } })
  expect(getIp.mock.calls).toEqual([['api.invalid']])

  vi.advanceTimersByTime(20_000)
  await vi.waitFor(() => expect(peer.requests('/api/shenwang/callback')).toHaveLength(1))
  vi.useRealTimers()
})

test('without a network nothing is sent, and a toast says so after a touch', async () => {
  hasNetworkProvider.override(
    class extends HasNetwork {
      override build() {
        return false
      }
    },
  )
  const load = (path: string) => expect(get(path)).rejects.toBeInstanceOf(OfflineError)
  await load('/api/vip') // without a touch, so there is no toast
  dispatchEvent(new Event('pointerdown'))
  await load('/api/room/mic/list/info')
  expect(toasts()).toEqual([])
  await load('/api/vip')
  expect(toasts()).toEqual(['Network abnormality, please try again later'])
  overlay.state = { ...overlay.state, toasts: [] }
  const failures = vi.spyOn(Logger, 'network')
  expect(await act('buy', [1], UserApi.buyVip)).toBe(false)
  expect(toasts()).toEqual(['Network abnormality, please try again later'])
  expect(failures).toHaveBeenCalledOnce()
  expect(peer.requests()).toEqual([])
})

const ban = (blackType: number) =>
  JSON.stringify({ isBlack: true, blackSTime: 1, blackETime: 2, blackType, blackRemark: 'Spam' })

test.each([
  // The caller handles the code.
  [4062, '', '/api/room/openPlayer', true, [], []],
  [10003, 'Few coins', '/api/gift/send', true, [], []],
  // The request fails, and most codes show a toast or a dialog.
  [4010, 'Kicked', '/api/room/inRoom', false, [], []],
  [1000, 'Not your seat', '/api/room/mic/unmute', false, [], []],
  [1000, 'No', '/api/vip', false, ['No'], []],
  [10003, 'Few coins', '/api/vip/buy', false, ['Few coins'], []],
  [10003, 'Few coins', '/api/aristocracy/buy', false, ['Few coins', 'Insufficient coins'], []],
  [2009, 'Wait', '/api/vip', false, [], ['Frequent operation']],
  [10003, '', '/api/room/inRoom', false, ['Insufficient coins'], []],
  [12105, 'Not now', '/api/vip', false, [], ['Not now']],
  [8013, 'Signed in elsewhere', '/api/vip', false, [], ['Signed in elsewhere(8013)']],
  [2010, ban(2), '/api/vip', false, [], ['This device was banned']],
  [2010, ban(1), '/api/room/inRoom', false, [], ["This user's room was banned"]],
  [2010, '{"blackType":3}', '/api/vip', false, [], ['This ip was banned']],
  [2010, 'Spam', '/api/vip', false, [], ['This user was banned']],
])('code %i with "%s" from %s', async (code, message, path, isAnswer, expectedToasts, expectedDialogs) => {
  peer.script(path, { code, message }, 2)
  const codes = await Promise.all(
    [get(path), get(path)].map((reply) =>
      reply.then(
        () => 0,
        (error) => error.code,
      ),
    ),
  )
  expect(codes).toEqual(isAnswer ? [0, 0] : [code, code])
  expect([...new Set(toasts())]).toEqual(expectedToasts)
  expect(dialogs()).toEqual(expectedDialogs)
})

test('a refusal isn’t shown if the user has signed out while the request was in flight', async () => {
  await authenticationUIDProvider().future
  peer.script('/api/vip', { code: 1000, message: 'No', delay: 50 })
  const asked = get('/api/vip')
  await vi.waitFor(() => expect(peer.requests('/api/vip')).toHaveLength(1))
  authenticationIsLoginProvider().state = false
  await expect(asked).rejects.toThrow('No')
  expect(toasts()).toEqual([])
})

test('a failed request of a web page shows nothing in the application, and the page gets the response', async () => {
  peer.script('/api/gift/send', { code: 10003, message: 'Few coins', data: 7 })
  const asked = request({ method: 'POST', path: '/api/gift/send?a=1', body: {}, sending: 'once', isFromWebPage: true })
  await expect(asked).rejects.toMatchObject({ message: 'Few coins', reply: { body: { data: 7 } } })
  expect([toasts(), dialogs()]).toEqual([[], []])
})

test('errors and the log contain no secrets', async () => {
  const lines: string[] = []
  Logger.isEnabled = true
  vi.spyOn(Logger, 'write').mockImplementation((_, line) => void lines.push(line))
  for (const step of [{ code: 1000, message: 'No' }, { status: 403 }, { lose: 'request' }] as const) {
    peer.script('/oauth2/replacement/phone', step)
    const error = await request({
      method: 'POST',
      path: '/oauth2/replacement/phone?key=sealed',
      body: { passwd: 'sealed' },
      sending: 'once',
    }).catch((error) => error)
    lines.push(JSON.stringify(error), `${error}`)
  }
  const [{ 'oauth-token': token, b }] = headersOf('/oauth2/replacement/phone') as [Record<string, string>]
  expect(lines.join()).toContain('/oauth2/replacement/phone code=1000 message=No')
  for (const secret of ['sealed', token, b]) expect(lines.join()).not.toContain(secret)
})

test('a refused request keeps its error code if the module that shows the message can’t be loaded', async () => {
  vi.doMock('./refusal', () => Promise.reject(new Error('no network')))
  peer.script('/api/user/mine', { code: 4012, message: 'Wrong password' })
  await expect(get('/api/user/mine')).rejects.toMatchObject({ code: 4012, message: 'Wrong password' })
  vi.doUnmock('./refusal')
})
