// @vitest-environment jsdom
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { int, record, text } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { HttpError } from '#/services/http/http_client'
import { isCutOff } from '#/services/state_manager/phone/has_network'
import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { Logger } from '#/utils/logger/logger'
import { retryDelayFor } from '#/utils/retry_delay'
import { HOUR, MINUTE } from '#/utils/time'
import { wait } from '#/utils/wait'
import { PagingController } from '#/widgets/list_view/paging_controller'
import { longLinkGlobalHandlerProvider } from './handlers/long_link_global_handler'
import { longLinkManagerProvider } from './long_link_manager'
import { toSecureUrl } from './to_secure_url'

vi.mock('#/utils/retry_delay', async (original) => {
  const { retryDelayFor } = await original<typeof import('#/utils/retry_delay')>()
  return { retryDelayFor: vi.fn(retryDelayFor) }
})

const CHANNELS = ['global_lobby', 'global:1001', 'global', 'game', 'game:1001']
const subscribed = () => CHANNELS.filter((channel) => peer.listeners(channel).includes(1001))
const asked = (path: string) => peer.requests(path).length

beforeEach(async () => {
  vi.mocked(retryDelayFor).mockClear()
  await vi.waitFor(() => expect(subscribed()).toEqual([]))
})
afterEach(() => {
  StateObject.reset()
  vi.unstubAllGlobals()
})

test('the delay before a retry doubles from 2 to 32 seconds, is random after that, and varies by up to 50%', () => {
  const random = vi.spyOn(Math, 'random').mockReturnValue(0.5)
  const seconds = (attempt: number) => retryDelayFor(attempt) / 1000
  expect([1, 2, 3, 4, 5].map(seconds)).toEqual([2, 4, 8, 16, 32])
  const draws = [[0], [0.2], [0.3], [0.4], [0.5], [0.6], [0.7], [0.8], [0.9, 0], [0.9, 0.999]]
  const drawn = draws.map((values) => {
    for (const value of values) random.mockReturnValueOnce(value)
    return seconds(6)
  })
  expect(drawn).toEqual([3, 5, 10, 30, 45, 60, 90, 120, 120, 180])
  expect([0, 1].map((factor) => random.mockReturnValue(factor) && seconds(5))).toEqual([16, 48])
  random.mockRestore()
})

test.each([
  ['ws://127.0.0.1:4000/link', 'ws://127.0.0.1:4000/link'],
  ['ws://localhost/link?a=b', 'ws://localhost/link?a=b'],
  ['ws://vomo.example/link', 'wss://vomo.example/link'],
  ['ws://localhost.example:80/link', 'wss://localhost.example/link'],
  ['ws://192.168.1.2:4000/link', 'wss://192.168.1.2:4000/link'],
])('the URL %s becomes %s', (address, reached) => {
  expect(toSecureUrl(address)).toBe(reached)
})

// The first test that connects, since the code is loaded only once.
test('if the code of the connection fails to load, it is loaded again, without further requests to the API', async () => {
  isCutOff.state = true // now any response starts a waiting retry at once
  vi.doMock('centrifuge/build/protobuf', () => Promise.reject(new Error('404')))
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(asked('/config/long-link-url')).toBe(1), 4000)
  await wait(300)
  vi.doUnmock('centrifuge/build/protobuf')
  dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 4000)
  expect(asked('/config/long-link-url')).toBe(1)
})

test('after a lost connection, all channels are subscribed again with new tokens, and the reconnect is reported', async () => {
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 4000)
  peer.cutLinks()
  await vi.waitFor(() => expect(subscribed()).toEqual([]))
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  expect([asked('/token/long-link'), asked('/api/room/genGlobalToken')]).toEqual([2, 10])
  expect(asked('/api/room/reconnect/report')).toBe(1)
})

test('after a short interruption, clients return at different times: the last ones after 2.5 seconds', async () => {
  const random = vi.spyOn(Math, 'random').mockReturnValue(0.999)
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 4000)
  const start = performance.now()
  peer.cutLinks()
  await vi.waitFor(() => expect(asked('connect')).toBe(2), 4000)
  expect(performance.now() - start).toBeGreaterThan(2400)
  random.mockRestore()
})

test.each([
  ['a missing address', () => peer.script('/config/long-link-url', { status: 503 }, 3)],
  ['a missing token', () => peer.script('/token/long-link', { status: 503 }, 3)],
  ['a refusal', () => peer.script('connect', { code: 101 }, 3)],
  ['a lost connection', () => peer.script('connect', { lose: 'request' }, 3)],
])('after %s, connecting is retried with a delay for each attempt', async (_, fail) => {
  vi.mocked(retryDelayFor).mockImplementation((attempt) => attempt)
  fail()
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  expect(vi.mocked(retryDelayFor).mock.calls).toEqual([[1], [2], [3]])
})

test.each(['/config/long-link-url', '/token/long-link'])(
  'a request to %s without a response is sent again after a timeout',
  async (path) => {
    const { setTimeout } = globalThis
    vi.stubGlobal('setTimeout', (run: () => void, time = 0) => setTimeout(run, time / 20))
    peer.script(path, { delay: 60_000 })
    longLinkManagerProvider().listen()
    await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  },
)

test('a user who has a network but no connection to the server is warned after 10 seconds', async () => {
  vi.mocked(retryDelayFor).mockReturnValue(1)
  const { setTimeout } = globalThis
  vi.stubGlobal('setTimeout', (run: () => void, time = 0) => setTimeout(run, time / 20))
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  peer.setLinks('refused')
  peer.cutLinks()
  await vi.waitFor(() => expect(isCutOff.state).toBe(true), 3000)
  peer.setLinks('open')
  await vi.waitFor(() => expect(isCutOff.state).toBe(false), 3000)
})

test('as soon as any request succeeds again, connecting is retried at once', async () => {
  const { setTimeout } = globalThis
  vi.stubGlobal('setTimeout', (run: () => void, time = 0) => setTimeout(run, time / 20))
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  vi.mocked(retryDelayFor).mockReturnValue(HOUR)
  peer.setLinks('refused')
  peer.cutLinks()
  await vi.waitFor(() => expect(isCutOff.state).toBe(true), 3000)
  peer.setLinks('open')
  await UserApi.getUserPurse()
  await vi.waitFor(() => expect(isCutOff.state).toBe(false), 3000)
})

test('if the server refuses the token of a channel, a new token is requested', async () => {
  vi.mocked(retryDelayFor).mockImplementation((attempt) => attempt)
  peer.script('global', { code: 103 }, 2)
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
})

test("attempts that failed without a network don't delay the connection once there is one", async () => {
  vi.mocked(retryDelayFor).mockImplementation((attempt) => (attempt < 3 ? 1 : 60_000))
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(retryDelayFor).toHaveBeenLastCalledWith(3))
  peer.script('/config/long-link-url', { status: 400 })
  isOnline.mockReturnValue(true)
  dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  isOnline.mockRestore()
})

test('loads that failed without a connection are retried once there is one, but not those that the server refused', async () => {
  StateObject.onFailure = () => {}
  const gone = new HttpError('connection error')
  const refusal = new HttpError('No', { status: 200, headers: new Headers(), body: { code: 1 } })
  const load = vi.fn<(page: number) => Promise<number[]>>().mockRejectedValueOnce(gone).mockResolvedValueOnce([1, 2])
  load.mockRejectedValueOnce(gone).mockResolvedValueOnce([3]).mockRejectedValue(refusal)
  const list = new (class extends PagingController<number> {
    override pageSize = 2
    idOf = (item: number) => item
    load = load
  })()
  list.listen()
  await list.future.catch(() => {})
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(list.items).toEqual([1, 2]))
  await list.more()
  expect(list.value).toMatchObject({ items: [1, 2], hasFailed: true })
  const comeBack = () => dispatchEvent(new Event('offline')) && dispatchEvent(new Event('online'))
  comeBack()
  await vi.waitFor(() => expect(list.items).toEqual([1, 2, 3]))
  await list.refresh()
  comeBack()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  expect(load).toHaveBeenCalledTimes(5)
})

test('after the device has slept, the connection is opened again, even if its end wasn’t noticed', async () => {
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 4000)
  const { now } = Date
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now() + 2 * MINUTE)
  onTestFinished(() => clock.mockRestore())
  await vi.waitFor(() => expect(asked('/api/room/reconnect/report')).toBe(1), 4000)
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 4000)
})

test('the connection is opened again even if the server has asked not to reconnect', async () => {
  vi.mocked(retryDelayFor).mockReturnValue(200)
  longLinkManagerProvider().listen()
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS))
  peer.cutLinks(1001, 3503)
  await vi.waitFor(() => expect(subscribed()).toEqual([]))
  await vi.waitFor(() => expect(subscribed()).toEqual(CHANNELS), 3000)
  expect(retryDelayFor).toHaveBeenCalledOnce()
})

test('a payload is parsed from JSON or from a string of JSON, and broken pushes are logged once', async () => {
  const uncaught = vi.fn()
  vi.stubGlobal('queueMicrotask', (call: () => void) => void Promise.resolve().then(call).catch(uncaught))
  const log = vi.spyOn(Logger, 'error')
  const heard: unknown[] = []
  longLinkGlobalHandlerProvider().addSubscriber('News', record('News', { id: int }), ({ id }) => heard.push(id))
  await vi.waitFor(() => expect(peer.listeners('global')).toEqual([1001]))
  for (const _ of [1, 2]) peer.push('global', 'News', { id: 0 }, { toType: 7 })
  peer.push('global', 'News', { id: 1 })
  peer.push('global', 'News', '{"id":2}')
  await vi.waitFor(() => expect(heard).toEqual([1, 2]))
  expect(log.mock.calls.map(([event, message]) => `${event}: ${message}`)).toEqual([
    'parse_error: an envelope of global',
  ])
  expect(uncaught).not.toHaveBeenCalled()
})

test('of many seat updates within a moment, only the first and the last are parsed, but all are counted', async () => {
  const count = vi.spyOn(trafficStatsStore, 'recordWebSocketMessage')
  const handler = longLinkGlobalHandlerProvider()
  const heard: number[] = []
  handler.addSubscriber('RoomMicUpdateEvent', int, (seats) => heard.push(seats))
  await vi.waitFor(() => expect(handler.state).toBe(true), 4000)
  for (let i = 1; i <= 50; i++) peer.push('global', 'RoomMicUpdateEvent', i)
  await vi.waitFor(() => expect(heard.at(-1)).toBe(50))
  expect(heard[0]).toBe(1)
  expect(heard.length).toBeLessThan(9)
  expect(count).toHaveBeenCalledTimes(50)
})

test("an error in one subscriber doesn't affect the other subscribers or the channel", async () => {
  const uncaught = vi.fn()
  vi.stubGlobal('queueMicrotask', (call: () => void) => void Promise.resolve().then(call).catch(uncaught))
  const heard: string[] = []
  const handler = longLinkGlobalHandlerProvider()
  const end = handler.addSubscriber('News', text, () => {
    throw new Error('first')
  })
  handler.addSubscriber('News', text, (news) => heard.push(news))
  await vi.waitFor(() => expect(peer.listeners('global')).toEqual([1001]))
  peer.push('global', 'News', 'one')
  peer.push('global', 'News', { not: 'text' })
  await vi.waitFor(() => expect(uncaught).toHaveBeenCalledTimes(1))
  end()
  peer.push('global', 'News', 'two')
  await vi.waitFor(() => expect(heard).toEqual(['one', 'two']))
  expect(uncaught).toHaveBeenCalledTimes(1)
})
