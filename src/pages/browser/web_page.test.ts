// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { envProvider } from '#/config/env'
import { overlay } from '#/overlay/overlay'
import { otherApps } from '#/platform/other_apps'
import { peer } from '#/testing/test_peer'
import { followLink } from './app_links'
import { gameIdOf, pageInfoOf } from './page_info'
import { requestForPage } from './request_for_page'
import { startUrlOf } from './start_url_of'
import { WebPage } from './web_page'

const { webRootUrl } = envProvider().state

afterEach(() => {
  document.body.innerHTML = ''
  vi.useRealTimers()
})

function show(address = webRootUrl) {
  const frame = document.body.appendChild(document.createElement('iframe'))
  const page = new WebPage(address)
  page.attach(frame)
  const answer = vi.spyOn(frame.contentWindow!, 'postMessage').mockImplementation(() => {})
  const say = (text: string, origin = webRootUrl, source: Window = frame.contentWindow!, channel = 'vomoBridge') =>
    dispatchEvent(new MessageEvent('message', { source, origin, data: { channel, text } }))
  return { page, answer, say }
}

test('a response is sent only to the origin of the page, with any text unchanged', () => {
  const { page, answer, say } = show()
  page.tell('news', 1)
  say('{}')
  const text = '"); alert(1); ("\n\u2028</script>'
  page.inbox.state?.reply('selectPicture', '"key', text)
  expect(answer.mock.calls).toEqual([
    [{ call: 'vomoBridgeCallback', values: ['selectPicture', '"key', text] }, webRootUrl],
  ])
})

test.each([
  ['a host that begins like ours', `${webRootUrl}.evil.test`],
  ['another port', `${webRootUrl}1`],
  ['a page without an origin', 'null'],
])('messages from %s are ignored', (_, origin) => {
  const { page, answer, say } = show()
  say('{}', origin)
  page.tell('news', 1)
  expect([page.inbox.state, page.state, answer.mock.calls]).toEqual([null, 'loading', []])
})

test('messages from another window are ignored, even if it has our origin', () => {
  const { page, say } = show()
  say('{}', webRootUrl, window)
  expect(page.inbox.state).toBeNull()
})

test.each<[string, string, (page: WebPage) => void, string]>([
  ['a page that never loads', 'https://a.test/', () => {}, 'failed'],
  ['one of our pages that sends no message', webRootUrl, (page) => page.onLoad(), 'failed'],
  ['a third-party page', 'https://a.test/', (page) => page.onLoad(), 'silent'],
])('loading ends after at most 20 seconds for %s', (_, address, load, condition) => {
  vi.useFakeTimers()
  const { page } = show(address)
  load(page)
  vi.advanceTimersByTime(20_000)
  expect(page.state).toBe(condition)
})

test('a page is invisible until it reports or is named as third-party, and reloads don’t extend the wait', () => {
  vi.useFakeTimers()
  const { page, say } = show()
  const seen = () => [page.isUnknown, page.thirdPartyHost]
  const report = (name: string) =>
    say(JSON.stringify({ address: `${webRootUrl}/${name}`, id: name }), webRootUrl, undefined, 'page')
  const leave = (name: string) =>
    dispatchEvent(new MessageEvent('message', { origin: webRootUrl, data: { channel: 'gone', text: name } }))
  expect(seen()).toEqual([true, null])
  report('a')
  leave('another frame')
  expect(seen()).toEqual([false, null])
  leave('a')
  expect(seen()).toEqual([true, null])
  report('b')
  leave('a') // arrives late
  expect(seen()).toEqual([false, null])
  leave('b')
  vi.advanceTimersByTime(20_000) // the next page never finishes loading
  expect(seen()).toEqual([false, 'Unknown'])

  const { page: behindOurs } = show()
  for (let load = 0; load < 3; load++) {
    behindOurs.onLoad()
    vi.advanceTimersByTime(1500)
  }
  expect(behindOurs.state).toBe('failed')
})

test('after each load, a page has to report again, otherwise it counts as third-party', () => {
  vi.useFakeTimers()
  const { page, say } = show()
  const report = (address: string) => say(JSON.stringify({ address }), webRootUrl, undefined, 'page')
  report(`${webRootUrl}/a`)
  page.onLoad()
  report(`${webRootUrl}/a`)
  vi.advanceTimersByTime(20_000)
  expect([page.state, page.thirdPartyHost]).toEqual(['ready', null])
  report(`${webRootUrl}/jump`) // it redirects to a third-party page
  page.onLoad()
  vi.advanceTimersByTime(20_000)
  expect([page.state, page.thirdPartyHost]).toEqual(['silent', 'Unknown'])
  report(`${webRootUrl}/b`)
  expect([page.state, page.thirdPartyHost]).toEqual(['ready', null])
  report('https://a.test/')
  expect(page.thirdPartyHost).toBe('a.test')
})

test('a third-party page has the name of its link until another page loads in the frame', () => {
  const { page } = show('https://bank.test/')
  page.onLoad()
  expect(page.thirdPartyName).toEqual({ name: 'bank.test', isOfLink: true })
  page.onLoad() // the page has led on to an unknown one
  expect(page.thirdPartyName).toEqual({ name: 'Unknown', isOfLink: false })
})

test('one of our pages reports the URL to which the user leaves it', () => {
  const { page, say } = show()
  say(JSON.stringify({ address: `${webRootUrl}/a`, id: 'a' }), webRootUrl, undefined, 'page')
  const data = { channel: 'gone', text: 'a', next: 'https://bank.test/' }
  dispatchEvent(new MessageEvent('message', { origin: webRootUrl, data }))
  expect(page.thirdPartyHost).toBe('bank.test')
})

test.each(['.evil.test/x', '@evil.test/x', '/../../x', '/%2e%2e/%2E%2E/x', '\\..\\..\\x', 'https://evil.test/'])(
  'the request of a page to "%s" is not sent, since it would reveal the login',
  async (url) => {
    const fetch = vi.spyOn(globalThis, 'fetch')
    expect(await requestForPage({ method: 'GET', url }, webRootUrl)).toMatchObject({ name: 'apiCallerError' })
    expect(fetch).not.toHaveBeenCalled()
    fetch.mockRestore()
  },
)

test('a page can send signed requests, and receives errors', async () => {
  const page = `${webRootUrl}/#/wallet?language=ar`
  const param = { roomId: '500' }
  const asked = await requestForPage({ method: 'get', url: '/api/lobby/lists', param }, page)
  expect(asked).toMatchObject({ name: 'apiCaller', value: { code: 200 } })
  peer.script('/api/gift/send', { code: 10003, message: 'Few coins' })
  const refused = await requestForPage({ method: 'POST', url: '/api/gift/send', param, keys: 'params' }, page)
  expect(refused).toMatchObject({ name: 'apiCallerError', value: { message: 'Few coins', response: { code: 10003 } } })
  expect(overlay.isShowing('game_recharge')).toBe(true)
  const [lists, gift] = [peer.requests('/api/lobby/lists')[0]!, peer.requests('/api/gift/send')[0]!]
  const query = expect.stringContaining('roomId=500&language=ar')
  expect([lists.query, gift.query, gift.body]).toEqual([query, query, '{}'])
})

const game = `${webRootUrl}/h5/game/`
test.each([
  [game, /^[^?]+\?token=[^&]+&uid=71001$/],
  [`${game}?a=1`, /\?a=1&token=[^&]+&uid=71001$/],
  [`${webRootUrl}/h5/ticket-game/`, /\?platAuthCode=[^&]+&platUserId=71001$/],
  [`${webRootUrl}.evil.test/h5/game/`, /game\/$/],
  [`${webRootUrl}/h5/wallet/`, /wallet\/$/],
])('%s gets the user’s token and number only if it is a partner’s game', async (address, entry) =>
  expect(await startUrlOf(address)).toMatch(entry),
)

test('a game opens without a token if the token can’t be loaded', async () => {
  peer.script('/game/token', { code: 1000 })
  expect(await startUrlOf(game)).toBe(game)
})

test.each([
  ['whatsapp://send?text=hi', 'whatsapp://send?text=hi'],
  ['intent://send?text=hi#Intent;scheme=whatsapp;end', 'whatsapp://send?text=hi'],
  ['intent://pay#Intent;scheme=bank;end'],
  ['intent://send?text=hi#Intent;end'],
  ['bank://pay'],
  ['snssdk/../'],
  ['javascript:alert(1)'],
])('the link %s in a page opens only allowed applications', (link, ...opened) => {
  const open = vi.spyOn(otherApps, 'open').mockResolvedValue(true)
  followLink(link)
  expect(open.mock.calls.flat()).toEqual(opened)
  open.mockRestore()
})

test.each([
  ['{"title":"A"}', { title: 'A' }],
  ['{', undefined],
  ['[1]', undefined],
  ['', undefined],
])('the display options %s in a URL are ignored unless they are a JSON object', (text, info) =>
  expect(pageInfoOf(`https://a.test/?webviewinfo=${encodeURIComponent(text)}`)).toEqual(info),
)

test.each([
  [game, null],
  [`${game}?gameId=3`, '3'],
  [`${game}?gameId=3&ext={"gameId":4}`, '4'],
  [`${game}?gameId=3&ext={}`, null],
  [`${webRootUrl}/h5/ticket-game/?gameId=3&ext={"gameId":4}&platPayload={"gameId":5}`, '5'],
])('the URL %s has the game id %s', (address, id) => expect(gameIdOf(address)).toBe(id))
