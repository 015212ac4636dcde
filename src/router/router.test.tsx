// @vitest-environment jsdom
import { useState } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { useBackGuard } from '#/overlay/back_guard'
import { PageStack, usePage } from './page_stack'
import { route } from './route'
import { Router } from './router'
import * as routes from './routes'

const uncaught = vi.fn()
vi.stubGlobal('queueMicrotask', (call: () => void) => void Promise.resolve().then(call).catch(uncaught))
let router: Router
beforeEach(() => {
  router = new Router(Object.values(routes), routes.AppStarterPageRoute())
  uncaught.mockClear()
})

/** Runs the pending microtasks. */
const turn = async () => {
  for (let i = 0; i < 20; i++) await null
}

const props = (location: string) => {
  router.go(location)
  return router.pages.at(-1)?.view.props
}

test.each([
  ['/main', routes.MainPageRoute({ isNewUser: false }), { isNewUser: false }],
  ['/main?is-new-user=true', routes.MainPageRoute({ isNewUser: true }), { isNewUser: true }],
  [
    '/main/voice-room?room-i-d=123&is-show-invite-tips=true',
    routes.VoiceRoomPageRoute({ roomID: '123', isShowInviteTips: true }),
    { roomID: '123', isShowInviteTips: true },
  ],
  [
    '/main/voice-room?room-i-d=7&game-u-r-l',
    routes.VoiceRoomPageRoute({ roomID: '7', fromUid: null, gameURL: '' }),
    { roomID: '7', gameURL: '' },
  ],
  [
    '/main/transfer?target-u-i-d=a+b%2Fc%26d%3D%C3%A9%2A~%21',
    routes.TransferPageRoute({ targetUID: 'a b/c&d=é*~!' }),
    { targetUID: 'a b/c&d=é*~!' },
  ],
  [
    '/main/photo-preview?image-urls=a&image-urls=b',
    routes.PhotoPreviewPageRoute({ imageUrls: ['a', 'b'] }),
    { imageUrls: ['a', 'b'] },
  ],
  [
    '/main/dynamic-match?longitude=46.0&latitude=1e-7',
    routes.DynamicMatchPageRoute({ longitude: 46, latitude: 1e-7 }),
    { longitude: 46, latitude: 1e-7 },
  ],
  [
    '/main/transfer-result?target-u-i-d=7&is-golden-ticket=true&amount=9&operating-time=2024-05-01+10%3A20%3A30.123Z&remark',
    routes.TransferResultPageRoute({
      targetUID: '7',
      isGoldenTicket: true,
      amount: 9,
      operatingTime: '2024-05-01T10:20:30.123Z',
      remark: '',
    }),
    {
      targetUID: '7',
      isGoldenTicket: true,
      amount: 9,
      operatingTime: '2024-05-01T10:20:30.123Z',
      remark: '',
      showGoWallet: false,
    },
  ],
])('the location %s is written and read', (location, written, read) => {
  expect(written).toBe(location)
  expect(props(location)).toEqual(read)
})

test.each([
  ['/main/voice-room/?room-i-d=1&&room-i-d=2', { roomID: '2' }],
  ['/main/voice-room?room-i-d=1&from-uid=x#top', { roomID: '1' }],
  ['/main/me-badge?initial-index=abc', {}],
  ['/main/level?initial-index=+-0x10+', { initialIndex: -16 }],
  ['/main/game-party-detial?party-id=1790000000000000001', { partyId: '1790000000000000001' }],
])('the location %s is read', (location, read) => expect(props(location)).toEqual(read))

test.each(['', '/', '/Main', '/main/nowhere', '/language', '/main/language', '/main//search'])(
  'the location "%s" opens the start page',
  (location) => {
    router.go('/main')
    void router.push(location)
    expect([router.currentRoutePath, router.pages.length]).toEqual(['app-starer', 3])
  },
)

test.each([
  ['/main/p2p-chat', '"target-u-i-d" is missing'],
  ['/main/me-wallet?initial-index=abc', '"initial-index" is not an integer'],
  ['/main/me-homepage?user-uid=7&is-pop-chat=TRUE', 'Cannot convert "TRUE" into a bool.'],
  [
    '/login/enter-code?area-code=1&phone=2&purpose=x',
    '"purpose" is none of register, reset-password, change-phone-verify',
  ],
])('the invalid location %s is reported and changes nothing', async (location, message) => {
  router.go('/main/search')
  const pages = router.pages
  router.go(location)
  void router.replace(location)
  expect(router.pages).toBe(pages)
  await turn()
  expect(uncaught.mock.calls.map(([error]) => error.message)).toEqual([message, message])
})

test.each([
  ['room', (roomID: string) => routes.VoiceRoomPageRoute({ roomID })],
  ['chat', (targetUID: string) => routes.P2PChatPageRoute({ targetUID, isOnRoom: false })],
])('another %s is a new page, without the state of the last one', (_, locationOf) => {
  const [first, second] = ['1', '2'].map((id) => {
    router.go(locationOf(id))
    return router.pages.at(-1)!.view.key
  })
  expect(first).not.toBe(second)
})

test('an application that is opened by an invalid link shows the start page', () => {
  router.go('/main/p2p-chat')
  expect(router.fullPath).toBe('/app-starer')
})

const [room, wallet] = [routes.VoiceRoomPageRoute({ roomID: '7' }), routes.MeWalletPageRoute()]
test.each<[string, () => unknown, string, string]>([
  [
    'go also opens the pages of the parent paths',
    () => router.go('/main/setting/language'),
    '/ /main /main/setting /main/setting/language',
    '/main/setting/language',
  ],
  [
    'push opens a page on top',
    () => router.push(wallet),
    '/ /main /main/voice-room /main/me-wallet',
    '/main/voice-room',
  ],
  ['pop closes the topmost page', () => router.pop(), '/ /main', '/main'],
  ['pop keeps the last page', () => [router.pop(), router.pop(), router.pop()], '/ /main', '/main'],
  ['replace replaces the topmost page', () => router.replace(wallet), '/ /main /main/me-wallet', '/main'],
  [
    'go closes pushed pages',
    () => [router.push(wallet), router.go(room)],
    '/ /main /main/voice-room',
    '/main/voice-room',
  ],
  [
    'a page can close below another one',
    () => [router.push(wallet), router.pages[2]?.close()],
    '/ /main /main/me-wallet',
    '/main',
  ],
])('%s', (_, act, paths, fullPath) => {
  router.go(room)
  act()
  expect([router.pages.map(({ route }) => route?.path).join(' '), router.fullPath]).toEqual([paths, fullPath])
})

test.each<[string, () => void, unknown]>([
  ['pop', () => router.pop('paid'), 'paid'],
  ['the back key', () => router.back(), undefined],
  ['go', () => router.go('/login'), undefined],
  ['pushReplacement', () => router.pushReplacement(wallet), undefined],
])('a pushed page resolves when %s closes it', async (_, end, value) => {
  router.go('/main')
  const pushed = router.push(wallet)
  end()
  expect(await pushed).toBe(value)
})

test('listeners are called after each change, with the previous pages', () => {
  const heard: [string, number][] = []
  router.listen(() => {
    throw new Error('deaf')
  })
  const stop = router.listen((pages, before) => heard.push([router.currentRoutePath, pages.length - before.length]))
  router.go(room)
  void router.push(wallet)
  router.pop()
  router.go('/main')
  stop()
  router.go('/login')
  expect(heard).toEqual([
    ['voice-room', 3],
    ['me-wallet', 1],
    ['voice-room', -1],
    ['main', -1],
  ])
})

describe('rendering', () => {
  const text = () => document.body.textContent
  const see = (words: string) => vi.waitFor(() => expect(text()).toContain(words))
  const Counter = ({ name }: { name: string }) => {
    const [count, setCount] = useState(0)
    return <button id={name} onClick={() => setCount(count + 1)}>{`${name} ${count};`}</button>
  }
  const Form = () => {
    const page = usePage()
    const [isEditing, setEditing] = useState(true)
    useBackGuard(isEditing && (() => setEditing(false)))
    return <button id="done" onClick={() => page.close('done')}>{`editing ${isEditing};`}</button>
  }
  const blank = (path: string) => route(path, {}, async () => () => null)
  beforeEach(() => {
    router = new Router(['/', '/main', '/main/search'].map(blank), '/main')
    router.go('/main')
    const root = document.createElement('div')
    document.body.replaceChildren(root)
    flushSync(() => createRoot(root).render(<PageStack router={router} />))
  })

  test('covered pages keep their state, and so does a page that is replaced by the same kind of page', async () => {
    void router.push(<Counter name="below" />)
    await see('below 0;')
    document.getElementById('below')!.click()
    void router.push(<Counter key="1" name="a" />)
    await see('a 0;')
    document.getElementById('a')!.click()
    void router.replace(<Counter key="1" name="b" />)
    await see('below 1;b 1;')
    void router.replace(<Counter key="2" name="c" />)
    await see('below 1;c 0;')
    void router.pushReplacement(<Counter name="over" />)
    await see('below 1;c 0;over 0;')
    router.pop()
    await vi.waitFor(() => expect(text()).not.toContain('c 0;'))
    expect(text()).toContain('below 1;')
  })

  test('a view may open another page while React renders it', async () => {
    const error = vi.spyOn(console, 'error')
    const Gate = () => (useState(() => router.go('/main/search')), null)
    void router.push(<Gate />)
    await vi.waitFor(() => expect(router.fullPath).toBe('/main/search'))
    expect(error).not.toHaveBeenCalled()
  })

  test('a page may handle the back key itself, and closes with a result', async () => {
    const closed = router.push(<Form />)
    await see('editing true;')
    const { length } = router.pages
    expect([router.back(), router.pages.length]).toEqual([true, length])
    await see('editing false;')
    document.getElementById('done')!.click()
    expect(await closed).toBe('done')
    expect(router.back()).toBe(false)
  })
})
