// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ClientInitRes } from '#/model/common/client_init'
import { overlay } from '#/overlay/overlay'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { conversationListProvider, conversationUnreadCountProvider } from './conversation_list'
import { im, imServices } from './im'
import { iMManagerProvider, vomoIMConnectStatuProvider } from './im_manager'
import { imNotificationMuteStateProvider } from './im_notification_mute_state'
import { PeerImService } from './peer_im_service'

const tags = () => overlay.state.dialogs.map(({ tag }) => tag)
const status = () => vomoIMConnectStatuProvider().state
const asked = () => peer.requests('/token/tim').length
const shown = () => conversationListProvider().value?.map(({ userID, unreadCount }) => [userID, unreadCount])

beforeEach(() => {
  for (const provider of [iMManagerProvider, conversationListProvider, conversationUnreadCountProvider])
    provider().listen()
})
afterEach(() => {
  overlay.dismissAll({ force: true })
  StateObject.reset()
})

test('the conversation list updates after messages are received or read, and after chats are pinned or deleted', async () => {
  await vi.waitFor(() => expect(conversationUnreadCountProvider().value).toBeGreaterThan(0), 5000) // after the login
  await peer.as(1020, 'RPC im/send', { userID: '1001', element: { type: 'text', text: 'Hello' } })
  await peer.as(1001, 'RPC im/receive', { from: '10000', element: { type: 'text', text: 'News' } })
  // A system account pins itself.
  await vi.waitFor(() =>
    expect(shown()?.slice(0, 2)).toEqual([
      ['10000', 2],
      ['1020', 1],
    ]),
  )
  const unread = conversationUnreadCountProvider().value!
  await im.setPinned('1010', true)
  await im.markRead('1020')
  await vi.waitFor(() =>
    expect(shown()?.slice(0, 3)).toEqual([
      ['10000', 2],
      ['1010', 2],
      ['1020', 0],
    ]),
  )
  expect(conversationUnreadCountProvider().value).toBe(unread - 1)
  await conversationListProvider().removeConversation('1010')
  expect(shown()?.slice(0, 2)).toEqual([
    ['10000', 2],
    ['1020', 0],
  ])
  expect(
    conversationListProvider()
      .search('Ben')
      .map(({ userID }) => userID),
  ).toEqual(['1002'])
  await conversationUnreadCountProvider().cleanUnread()
  await vi.waitFor(() => expect(conversationUnreadCountProvider().value).toBe(0))
})

test('a chat that is deleted while the list loads doesn’t appear in it', async () => {
  const { conversations } = im
  vi.spyOn(im, 'conversations').mockImplementationOnce(async () => {
    const all = await conversations()
    await conversationListProvider().removeConversation('1010')
    return all
  })
  await vi.waitFor(() => expect(shown()).toContainEqual(['1002', 2]))
  expect(shown()).not.toContainEqual(['1010', 2])
})

test('a list that failed to load is loaded again after a reconnect', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  peer.script('im/conversations', { code: 1000 }, 2)
  await vi.waitFor(() => expect(peer.requests('im/conversations')).toHaveLength(2))
  peer.cutLinks()
  await vi.waitFor(() => expect(shown()?.length).toBeGreaterThan(0), 3000)
})

test('while the version is under review, system accounts are hidden', async () => {
  deviceDataProvider().state = { isVersionAuditing: true } as ClientInitRes
  await conversationListProvider().future
  await peer.as(1001, 'RPC im/receive', { from: '10000', element: { type: 'text', text: 'News' } })
  await peer.as(1020, 'RPC im/send', { userID: '1001', element: { type: 'text', text: 'Hello' } })
  await vi.waitFor(() => expect(shown()?.[0]).toEqual(['1020', 1]))
  expect(shown()?.filter(([userID]) => `${userID}`.length === 5)).toEqual([])
  const unread = shown()!.reduce((sum, [, unreadCount]) => sum + Number(unreadCount), 0)
  await vi.waitFor(() => expect(conversationUnreadCountProvider().value).toBe(unread))
})

test('a chat stays muted on this phone, but only for the user who has muted it', async () => {
  const isMuted = () => imNotificationMuteStateProvider(1002).future
  await imNotificationMuteStateProvider(1002).setMute(true)
  await vi.waitFor(async () =>
    expect(await conversationListProvider().getConversation('1002')).toMatchObject({ isMuted: true }),
  )
  imNotificationMuteStateProvider.invalidate()
  expect(await isMuted()).toBe(true)
  authenticationUIDProvider().value = 1003
  imNotificationMuteStateProvider.invalidate()
  expect(await isMuted()).toBe(false)
})

test('after the signature has expired, the user signs in with a new one and misses no message', async () => {
  await iMManagerProvider().future
  peer.push('im:1001', 'userSigExpired', [])
  await peer.as(1020, 'RPC im/send', { userID: '1001', element: { type: 'text', text: 'Hello' } })
  await vi.waitFor(() => expect(asked()).toBe(2))
  await vi.waitFor(() => expect(shown()?.[0]).toEqual(['1020', 1]))
  await vi.waitFor(() => expect(status()).toBe(0))
})

test('a signature that expires during the login is replaced, too', async () => {
  const { create } = imServices
  vi.spyOn(imServices, 'create').mockImplementationOnce(async (appID, tell) => {
    const service = await create(appID, tell)
    vi.spyOn(service, 'conversations').mockImplementationOnce(async () => {
      tell('userSigExpired')
      return []
    })
    return service
  })
  await vi.waitFor(() => expect(asked()).toBe(2))
  await vi.waitFor(() => expect(shown()?.length).toBeGreaterThan(0))
  expect(status()).toBe(0)
})

test('a user who signs out during the login isn’t signed in to private messages', async () => {
  const login = vi.spyOn(PeerImService.prototype, 'login')
  const { create } = imServices
  await new Promise((created) =>
    vi.spyOn(imServices, 'create').mockImplementationOnce(async (...given) => {
      authenticationUIDProvider().value = 0
      const service = await create(...given)
      setTimeout(created)
      return service
    }),
  )
  expect(login).not.toHaveBeenCalled()
})

test('a message that fails during a new sign-in is sent again after it', async () => {
  await iMManagerProvider().future
  peer.script('im/send', { delay: 200, code: 500 })
  const sent = im.send(im.create('1020', { type: 'text', text: 'Hello' }), { title: '', desc: '', ext: '' })
  await vi.waitFor(() => expect(peer.requests('im/send')).toHaveLength(1))
  peer.script('/token/tim', { delay: 400 })
  peer.push('im:1001', 'userSigExpired', [])
  expect(await sent).toMatchObject({ status: 'sent' })
})

test('if the server refuses a connection, the next attempt restores it', async () => {
  await iMManagerProvider().future
  peer.script('connect', { code: 500 })
  peer.cutLinks()
  await vi.waitFor(() => expect(status()).toBe(1), 5000)
  await vi.waitFor(() => expect(status()).toBe(0), 5000)
})

test('if no signature can be fetched, the user sees an error after 5 seconds, until a retry succeeds', async () => {
  await iMManagerProvider().future
  const random = vi.spyOn(Math, 'random').mockReturnValue(0.5) // retries after 2 and 4 seconds
  peer.script('/token/tim', { code: 1000, message: 'Not now' }, 2)
  peer.push('im:1001', 'userSigExpired', [])
  await vi.waitFor(() => expect(status()).toBe(2))

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  overlay.show('Network Connecting', { tag: 'imConnect' })
  vomoIMConnectStatuProvider().reConnect()
  await vi.waitUntil(() => !tags().includes('imConnect'))
  vi.advanceTimersByTime(4000)
  expect(tags()).not.toContain('imConnectAlter')
  vi.advanceTimersByTime(1000)
  expect(tags()).toContain('imConnectAlter')
  vi.useRealTimers()

  await vi.waitFor(() => expect(status()).toBe(0))
  expect(tags()).toEqual([])
  expect(asked()).toBe(4)
  random.mockRestore()
})

test('a sign-in on another device signs the user out here, and a dialog says so', async () => {
  await iMManagerProvider().future
  await peer.as(1001, 'RPC im/login')
  await vi.waitFor(() => expect(overlay.isShowing('general_dialog')).toBe(true))
  expect(authenticationUIDProvider().value).toBe(0)
  expect(peer.requests('/oauth2/logout')).toHaveLength(1)
})
