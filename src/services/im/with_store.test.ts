// @vitest-environment jsdom
import 'fake-indexeddb/auto'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer, signInAs } from '#/testing/test_peer'
import { im } from './im'
import { FORBIDDEN, type ImMessage } from './im_sdk'
import { ImStore } from './im_store'

const said = (text: string) => ({ type: 'text' as const, text })
const textOf = ({ element, status }: ImMessage) =>
  `${element.type === 'text' ? element.text : element.type}${status === 'sent' ? '' : ` ${status}`}`
const push = { title: '', desc: '', ext: '' }

/** The other user of the chat. Each test has a new one, since the phone still stores the messages of earlier tests. */
let friend = 1003
const hasWritten = () => [1010, 1013].includes(friend)
async function signIn(uid = 1001) {
  await im.initialise(0)
  await im.login(`${uid}`, (await peer.as<{ token: string }>(uid, 'GET /token/tim')).token)
}
/**
 * Sends messages from the friend, numbered `from` to `to`, and waits until they arrive. With `hasListeners = false`,
 * nobody is signed in to receive them.
 */
async function write(from: number, to: number, hasListeners = true) {
  peer.shiftClock(2000)
  const heard = vi.fn()
  const end = im.on('message', heard)
  for (let i = from; i <= to; i++) await peer.as(friend, 'RPC im/send', { userID: '1001', element: said(`${i}`) })
  if (hasListeners) await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(to - from + 1))
  end()
}
const page = async (before?: ImMessage, count = 20) => im.history(`${friend}`, count, before?.msgID)
async function all() {
  const messages = [...(await page())]
  for (let last = messages; last.length >= 20; messages.push(...last)) last = [...(await page(messages.at(-1)))]
  return messages.map(textOf)
}
const numbers = (from: number, to: number) => Array.from({ length: from - to + 1 }, (_, i) => `${from - i}`)

beforeEach(async () => {
  do friend++
  while (hasWritten())
  await authenticationUIDProvider().future
  await signIn()
})
afterEach(() => im.logout())

test('messages that the service has deleted stay on the phone, and new ones follow without a gap', async () => {
  await write(1, 25)
  expect(await all()).toEqual(numbers(25, 1))
  const chat = async () => (await im.conversations()).find(({ userID }) => userID === `${friend}`)
  expect(await chat()).toMatchObject({ unreadCount: 25 })
  await im.logout()
  peer.reset()
  await signIn()
  expect(await chat()).toMatchObject({ unreadCount: 0 }) // the service can't mark them as read any more
  await write(26, 50)
  expect(await all()).toEqual(numbers(50, 1))
})

test('without a connection, stored messages are shown, and `outdated` is emitted after the next sign-in', async () => {
  await write(1, 3)
  await page()
  await im.conversations()
  const connecting = vi.fn()
  onTestFinished(im.on('connecting', connecting))
  peer.setLinks('refused')
  peer.cutLinks()
  await vi.waitFor(() => expect(connecting).toHaveBeenCalled())
  await im.logout()
  await write(4, 30, false)
  peer.setLinks('open')
  signInAs(1001) // as at a start, before the user is known
  expect((await page()).map(textOf)).toEqual(numbers(3, 1))
  expect((await im.conversations()).find(({ userID }) => userID === `${friend}`)).toMatchObject({ unreadCount: 3 })
  const outdated = vi.fn()
  im.on('outdated', outdated)
  await signIn()
  expect(outdated.mock.calls).toEqual([[undefined]])
  expect(await all()).toEqual(numbers(30, 1))
})

test('without a connection, too, muted chats don’t count as unread', async () => {
  await write(1, 3)
  await im.setMuted(`${friend}`, true)
  await im.conversations()
  await im.logout()
  const muted = { userID: `${friend}`, isMuted: true, unreadCount: 3 }
  const chats = await im.conversations()
  expect(chats).toContainEqual(expect.objectContaining(muted))
  expect(await im.totalUnread()).toBe(chats.reduce((sum, { unreadCount }) => sum + unreadCount, 0) - 3)
})

test('the first page of a chat is shown from the store only if it is complete', async () => {
  const known = async () => (await im.recall(`${friend}`, 20)).map(textOf)
  await im.logout()
  await write(1, 2, false)
  await signIn()
  await write(3, 3)
  expect(await known()).toEqual([])
  await page()
  await write(4, 4)
  expect(await known()).toEqual(numbers(4, 1))
})

test('a failed message is still there after a restart, and can be sent again', async () => {
  await write(1, 1)
  await im.conversations()
  const unsent = vi.fn()
  im.on('unsent', unsent)
  peer.script('im/send', { code: 500 })
  const hello = await im.send(im.create(`${friend}`, said('Hello')), push)
  expect(unsent.mock.lastCall).toEqual([hello])
  await im.logout()
  const [failed] = await page()
  expect(textOf(failed!)).toBe('Hello failed')
  await signIn()
  await write(2, 2)
  peer.script('im/history', { delay: 100 })
  const asked = peer.requests('im/history').length
  const loading = page()
  await vi.waitFor(() => expect(peer.requests('im/history').length).toBeGreaterThan(asked))
  peer.script('im/send', { delay: 100 })
  const sending = im.send(failed!, push)
  expect((await loading).map(textOf)).toContain('Hello sending')
  expect(await sending).toMatchObject({ msgID: failed!.msgID, status: 'sent' })
  expect(await all()).toEqual(['Hello', '2', '1'])
})

test('if only the response to a message got lost, the message moves to where it was written, behind newer ones', async () => {
  await write(1, 3)
  const hello = im.create(`${friend}`, said('Hello'))
  await im.postpone(hello)
  await im.logout()
  await peer.as(1001, 'RPC im/send', { ...hello })
  await write(4, 50, false)
  await signIn()
  const [newest] = await page()
  const atEnd = { status: 'failed', timestamp: newest!.timestamp + 1, writtenAt: hello.timestamp } as const
  await new ImStore('1001').put({ ...hello, ...atEnd })
  const asked = peer.requests('im/history').length
  peer.script('im/history', { delay: 1 })
  peer.script('im/history', { code: 500 })
  await page()
  await vi.waitFor(() => expect(peer.requests('im/history')).toHaveLength(asked + 2)) // the second one fails
  const outdated = vi.fn()
  onTestFinished(im.on('outdated', outdated))
  expect((await page()).map(textOf)).toContain('Hello failed')
  await vi.waitFor(() => expect(outdated).toHaveBeenCalled())
  expect(await all()).toEqual([...numbers(50, 4), 'Hello', ...numbers(3, 1)])
})

test('older messages can be loaded even behind many failed ones', async () => {
  await write(1, 30)
  peer.script('im/send', { code: 500 }, 25)
  for (let i = 0; i < 25; i++) await im.send(im.create(`${friend}`, said('x')), push)
  expect(await all()).toEqual([...Array(25).fill('x failed'), ...numbers(30, 1)])
})

test('a chat whose only message has failed is still listed after a restart, until it is deleted', async () => {
  const unsent = vi.fn()
  onTestFinished(im.on('unsent', unsent))
  peer.script('im/send', { code: 500 })
  const hello = await im.send(im.create(`${friend}`, said('Hello')), push)
  await im.logout()
  await signIn()
  unsent.mockClear()
  await im.conversations()
  await vi.waitFor(() => expect(unsent.mock.calls).toContainEqual([hello]))
  await im.deleteConversation(`${friend}`)
  expect(await page()).toEqual([])
})

test('a message that moderation forbids isn’t stored', async () => {
  peer.script('im/send', { code: FORBIDDEN, message: 'Be kind' })
  const hello = im.create(`${friend}`, said('Hello'))
  await expect(im.send(hello, push)).rejects.toThrow('Be kind')
  await im.discard(hello)
  expect(await page()).toEqual([])
})

test.each(['known', 'forgotten'])('a deleted chat stays deleted if it is %s by the service', async (state) => {
  await write(1, 3)
  await page()
  await im.conversations()
  if (state === 'forgotten') {
    await im.logout()
    peer.reset()
    await signIn()
  }
  const partners = async () => (await im.conversations()).map(({ userID }) => userID)
  expect(await partners()).toContain(`${friend}`)
  if (state === 'known') {
    peer.script('im/delete', { code: 500 })
    await expect(im.deleteConversation(`${friend}`)).rejects.toThrow()
  }
  expect(await partners()).toContain(`${friend}`)
  await im.deleteConversation(`${friend}`)
  await im.logout()
  expect(await partners()).not.toContain(`${friend}`)
  await signIn()
  expect(await page()).toEqual([])
})

test('another user of the phone can’t see stored messages', async () => {
  await write(1, 3)
  await page()
  await im.logout()
  signInAs(1002)
  await authenticationUIDProvider().future
  await signIn(1002)
  expect(await page()).toEqual([])
})

test('deleting an account deletes its data on the phone', async () => {
  await write(1, 3)
  await page()
  localStorage.setItem('vomo.im_notification_mute_state_1001_1002', 'true')
  localStorage.setItem('TIM_1400000001_1001_conversationMap', 'of the official package')
  const ofAnother = 'vomo.im_notification_mute_state_10012_1002'
  localStorage.setItem(ofAnother, 'true')
  await AuthenticationController.logoff()
  expect({ ...localStorage }).toEqual({ 'vomo.device_id': expect.any(String), [ofAnother]: 'true' })
  await im.logout()
  peer.reset()
  signInAs(1001)
  await signIn()
  expect(await page()).toEqual([])
})

test('a login that gets no response blocks neither the sign-out nor the next user’s login', {
  timeout: 3000,
}, async () => {
  await im.logout()
  peer.script('im/login', { delay: 4000 })
  const hanging = signIn()
  await vi.waitFor(() => expect(peer.requests('im/login')).toHaveLength(2))
  await im.logout()
  await expect(hanging).rejects.toThrow('signed out')
  await authenticationUIDProvider().set(1002)
  await signIn(1002)
  expect((await im.conversations()).length).toBeGreaterThan(0)
})

const message = (i: number): ImMessage => ({
  ...{ userID: '7', sender: '7', isSelf: false, isPeerRead: false, status: 'sent' },
  ...{ msgID: `${i}`, timestamp: i, sequence: i, element: said(`${i}`) },
})

test('messages that were deleted on another device are removed; older and newer ones than in the response stay', async () => {
  const store = new ImStore('4')
  for (const i of [1, 2, 3]) await store.put(message(i))
  for (const i of [5, 6]) await store.put({ ...message(i), timestamp: 4 })
  await store.putHistory([message(4), message(2)], undefined, true)
  expect((await store.history('7', 20)).map(textOf)).toEqual(['6', '5', '4', '2', '1'])
})

test('the oldest messages are deleted when there are too many', async () => {
  const store = new ImStore('5', 3)
  for (const i of [1, 2, 3, 4, 5]) await store.put(message(i))
  expect((await new ImStore('5', 3).history('7', 20)).map(textOf)).toEqual(['5', '4', '3'])
})
