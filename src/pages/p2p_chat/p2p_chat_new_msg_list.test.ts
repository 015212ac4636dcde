// @vitest-environment jsdom
import { Blob, File } from 'node:buffer'
import 'fake-indexeddb/auto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { CommonApi } from '#/services/api/common_api'
import { im } from '#/services/im/im'
import type { ImMessage } from '#/services/im/im_sdk'
import { ImStore } from '#/services/im/im_store'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { peer } from '#/testing/test_peer'
import { p2PChatNewMsgListProvider } from './p2p_chat_new_msg_list'

const ana = 1001
/** The other user. Each test takes the next one, because the messages stay stored on the phone. */
let ben = 1010
URL.createObjectURL = () => 'blob:picture'
Object.assign(globalThis, { Blob, File }) // those of jsdom can't be uploaded

async function signIn(uid = ana) {
  await im.initialise(0)
  await im.login(`${uid}`, (await peer.as<{ token: string }>(uid, 'GET /token/tim')).token)
}
beforeEach(async () => {
  do ben++
  while (ben === 1013) // this user has messages already
  await signIn()
  p2PChatNewMsgListProvider(`${ben}`).listen()
})
afterEach(() => im.logout())

const chat = () => p2PChatNewMsgListProvider(`${ben}`)
const textOf = ({ element }: ImMessage) => (element.type === 'text' ? element.text : element.type)
const shown = () => chat().items.map((message) => `${textOf(message)} ${message.status}`)
const toasts = () => overlay.state.toasts.map(({ content }) => content)
const write = (text: string, from = ben) =>
  peer.as(from, 'RPC im/send', { userID: `${from === ben ? ana : ben}`, element: { type: 'text', text } })
/** Returns the messages of the chat as the other user sees it, oldest first. */
const got = async () =>
  (await peer.as<ImMessage[]>(ben, 'RPC im/history', { userID: `${ana}`, count: 100 })).map(textOf).reverse()
const picture = (name: string) =>
  new File([atob('R0lGODlhAQABAAAAACw='), name], `${name}.gif`, { type: 'image/gif' }) as globalThis.File

test('several texts are shown at once and arrive in order, even if their checks take long', async () => {
  peer.script('/api/shumei/audit', { delay: 200 })
  const sent = ['one', 'two', 'three'].map((text) => chat().sendTextMessage(text))
  expect(shown()).toEqual(['three sending', 'two sending', 'one sending'])
  await Promise.all(sent)
  expect(shown()).toEqual(['three sent', 'two sent', 'one sent'])
  expect((await got()).slice(-3)).toEqual(['one', 'two', 'three'])
})

test('a rejected text disappears, and the next one is still sent', async () => {
  const refused = chat().sendTextMessage('spam')
  await Promise.all([refused, chat().sendTextMessage('first')])
  peer.script('im/send', { code: 240_002, message: 'Be kind' })
  await chat().sendTextMessage('rude')
  expect(toasts()).toContain('Be kind')
  expect(shown()).toEqual(['first sent'])
  expect(await got()).toEqual(['first'])
})

test('a rejected text doesn’t come back with a page that is loaded at the same time', async () => {
  const forget = ImStore.prototype.delete
  vi.spyOn(ImStore.prototype, 'delete').mockImplementationOnce(async function (this: ImStore, msgID) {
    await chat().more()
    return forget.call(this, msgID)
  })
  await chat().sendTextMessage('spam')
  expect(shown()).toEqual([])
})

test('a text whose check fails is stored as failed, and can be sent again', async () => {
  peer.script('/api/shumei/audit', { status: 500 }, 6)
  await chat().sendTextMessage('unchecked')
  expect(shown()).toEqual(['unchecked failed'])
  await chat().resend(chat().items[0]!)
  expect(shown()).toEqual(['unchecked failed'])
  expect(await got()).toEqual([])
  expect((await im.history(`${ben}`, 20)).map(({ status }) => status)).toEqual(['failed'])
  await chat().resend(chat().items[0]!)
  await vi.waitFor(() => expect(shown()).toEqual(['unchecked sent']))
})

test('a failed message can be sent again, and stays failed if it is rejected', async () => {
  peer.script('im/send', { code: 500 })
  await chat().sendTextMessage('Hello')
  peer.shiftClock(1000)
  await write('Hi')
  await vi.waitFor(() => expect(shown()).toEqual(['Hi sent', 'Hello failed']))
  peer.script('im/send', { code: 240_002, message: 'Not now' })
  for (const outcome of [
    ['Hi sent', 'Hello failed'],
    ['Hello sent', 'Hi sent'],
  ]) {
    void chat().resend(chat().items.find(({ status }) => status === 'failed')!)
    expect(shown()).toEqual(['Hello sending', 'Hi sent'])
    await vi.waitFor(() => expect(shown()).toEqual(outcome))
  }
  expect(await got()).toEqual(['Hi', 'Hello'])
})

test('pictures keep their order while they are sent, and one whose upload fails or is cancelled isn’t sent', async () => {
  await chat().sendImageMessage(picture('a'))
  await chat().sendImageMessage(picture('b'))
  const ids = chat().items.map(({ msgID }) => msgID)
  expect(ids).toHaveLength(2)
  await vi.waitFor(() => expect(shown()).toEqual(['image sent', 'image sent']))
  peer.script('/api/resource/header-upload-param', { code: 1 })
  await chat().sendImageMessage(picture('c'))
  expect(toasts()).toContain('Image upload failed, please try again')
  expect(chat().items.map(({ msgID }) => msgID)).toEqual(ids)
  expect(await got()).toEqual(['image', 'image'])

  const before = toasts()
  peer.script('/api/resource/header-upload-param', { delay: 500 })
  const isGoingOn = chat().sendImageMessage(picture('d'))
  await vi.waitFor(() => expect(overlay.state.loading).not.toBeNull())
  overlay.state.loading!.cancel!()
  expect(await isGoingOn).toBe(false)
  expect(before).toEqual(expect.arrayContaining(toasts())) // no new toast after a cancelled upload
})

test('a history is loaded in pages, and messages written meanwhile appear once', async () => {
  const texts = Array.from({ length: 45 }, (_, i) => `${i}`)
  for (const text of texts) {
    peer.shiftClock(1000)
    await write(text)
  }
  for (const extra of ['during the first page', 'during the second', 'during the last']) {
    await Promise.all([chat().more(), write(extra)])
    texts.push(extra)
    await vi.waitFor(() => expect(textOf(chat().items[0]!)).toBe(extra))
  }
  expect(chat().items.map(textOf).reverse()).toEqual(texts)
  expect(chat().value?.next).toBeUndefined()
  expect(peer.requests('im/history')).toHaveLength(2)
})

test('stored messages are shown at once, until the service responds', async () => {
  await write('one')
  await chat().more()
  await im.logout()
  await write('two')
  await signIn()
  chat().invalidate()
  peer.script('im/history', { delay: 300 })
  const loading = chat().more()
  await vi.waitFor(() => expect(shown()).toEqual(['one sent']))
  await chat().sendTextMessage('three')
  expect(shown()).toEqual(['three sent', 'one sent'])
  await loading
  expect(shown()).toEqual(['three sent', 'two sent', 'one sent'])
})

test('an open chat is marked as read, and shows which messages the other user reads or withdraws', async () => {
  await write('Hi')
  await chat().more()
  const unread = () => peer.as(ana, 'RPC im/unread')
  const before = await unread()
  await write('Are you there?')
  await vi.waitFor(async () => expect([chat().items.length, await unread()]).toEqual([2, before]))
  await chat().sendTextMessage('Yes')
  expect(chat().items[0]!.isPeerRead).toBe(false)
  await peer.as(ben, 'RPC im/read', { userID: `${ana}` })
  await vi.waitFor(() => expect(chat().items[0]!.isPeerRead).toBe(true))
  await peer.as(ben, 'RPC im/revoke', { msgID: chat().items[1]!.msgID })
  await vi.waitFor(() => expect(shown()).toEqual(['Yes sent', 'Hi sent']))
  await im.logout()
  expect((await im.history(`${ben}`, 20)).map(textOf)).toEqual(['Yes', 'Hi'])
})

test('a burst of messages is marked as read with few requests', async () => {
  await chat().more()
  const asked = peer.requests('im/read').length
  peer.script('im/read', { delay: 50 }, 30)
  for (let i = 0; i < 30; i++) await write(`${i}`)
  await vi.waitFor(async () => {
    const chats = await im.conversations()
    expect(chats.find(({ userID }) => userID === `${ben}`)).toMatchObject({ unreadCount: 0 })
  })
  expect(peer.requests('im/read').length - asked).toBeLessThan(10)
})

test('messages that the other user reads while a page is loading are shown as read, without a gap', async () => {
  const texts = Array.from({ length: 50 }, (_, i) => `${i}`)
  for (const text of texts) {
    peer.shiftClock(1000)
    await write(text, Number(text) % 2 ? ana : ben)
  }
  await vi.waitFor(() => expect(shown()[0]).toBe('49 sent'))
  chat().invalidate()
  vi.spyOn(im, 'recall').mockResolvedValueOnce([]) // as if no messages were stored
  const { history } = im
  vi.spyOn(im, 'history').mockImplementationOnce(async (...given) => {
    const page = await history(...given)
    const heard = vi.fn()
    im.on('messageChanged', heard)
    await peer.as(ben, 'RPC im/read', { userID: `${ana}` })
    await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(25))
    return page
  })
  while (chat().value?.next) await chat().more()
  expect(chat().items.map(textOf).reverse()).toEqual(texts)
  expect(chat().items.filter(({ isSelf, isPeerRead }) => isSelf && !isPeerRead)).toEqual([])
})

test('messages keep their order when a history is loaded again', async () => {
  const texts = Array.from({ length: 50 }, (_, i) => `${i}`)
  for (const text of texts) {
    peer.shiftClock(1000)
    if (text !== '10') await write(text)
    else {
      await CommonApi.shumeiAudit(ben, 'text', '') // updates the application's server clock
      peer.script('im/send', { code: 500 })
      await chat().sendTextMessage(text)
    }
  }
  const all = () => chat().items.map(textOf).reverse()
  while (chat().value?.next) await chat().more()
  expect(all()).toEqual(texts)
  peer.push(`im:${ana}`, 'outdated', [`${ben}`])
  await vi.waitFor(() => expect(chat().value?.next).toBe(2))
  expect(all()).toEqual(texts) // the user may be reading older messages
  while (chat().value?.next) await chat().more()
  expect(all()).toEqual(texts)
  await chat().sendTextMessage('50')
  expect(chat().items.length).toBeLessThan(50) // the list scrolls down, so older messages are dropped
  while (chat().value?.next) await chat().more()
  expect(all()).toEqual([...texts, '50'])
})

test('a text that is still being checked when the user signs out is neither sent nor shown to the next user', async () => {
  peer.script('/api/shumei/audit', { delay: 300 })
  const sending = chat().sendTextMessage('From Ana')
  const dina = 1004
  await im.logout()
  await authenticationUIDProvider().set(dina)
  await signIn(dina)
  expect(shown()).toEqual([])
  await sending
  expect(await peer.as(ben, 'RPC im/history', { userID: `${dina}`, count: 1 })).toEqual([])
  expect(shown()).toEqual([])
  await authenticationUIDProvider().set(ana)
  expect((await im.history(`${ben}`, 20)).map(textOf)).toEqual(['From Ana'])
})
