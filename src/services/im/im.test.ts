// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { peer } from '#/testing/test_peer'
import type { ImEvent, ImMessage } from './im_sdk'
import { PeerImService } from './peer_im_service'

const open: PeerImService[] = []
afterEach(() => open.splice(0).forEach((service) => void service.logout()))

async function signIn(uid: number) {
  const news: ImEvent[] = []
  const service = new PeerImService((...item) => void news.push(item))
  open.push(service)
  await service.login(`${uid}`, (await peer.as<{ token: string }>(uid, 'GET /token/tim')).token)
  const write = (text: string) => service.send(service.create(uid === 1001 ? '1002' : '1001', { type: 'text', text }))
  const heard = () => news.flatMap((item) => (item[0] === 'message' ? [textOf(item[1])] : []))
  return { service, news, write, heard }
}
const textOf = ({ element }: ImMessage) => (element.type === 'text' ? element.text : element.type)

test('two users whose connections break while they write get each message once, and in order', async () => {
  const [ana, ben] = await Promise.all([signIn(1001), signIn(1002)])
  const texts = (name: string) => Array.from({ length: 20 }, (_, i) => `${name} ${i}`)
  const writing = [ana, ben].map(async ({ write }, i) => {
    for (const text of texts(`${i}`)) {
      if (text === '0 7') peer.cutLinks(1002)
      if (text === '1 12') peer.cutLinks()
      const sent = await write(text)
      if (sent.status === 'failed') throw new Error(text)
    }
  })
  await Promise.all(writing)
  await vi.waitFor(() => {
    expect(ana.heard()).toEqual(texts('1'))
    expect(ben.heard()).toEqual(texts('0'))
  }, 5000)
})

test('a burst of messages is fetched with a few requests', async () => {
  const ana = await signIn(1001)
  const texts = Array.from({ length: 300 }, (_, i) => `${i}`)
  const asked = peer.requests('im/news').length
  peer.script('im/news', { delay: 50 }, 300)
  for (const text of texts) await peer.as(1002, 'RPC im/send', { userID: '1001', element: { type: 'text', text } })
  await vi.waitFor(() => expect(ana.heard()).toEqual(texts), 5000)
  expect(peer.requests('im/news').length - asked).toBeLessThan(100)
})

test('a message in flight during a new sign-in is sent over the new connection', async () => {
  const { service, write } = await signIn(1001)
  peer.script('im/send', { delay: 300 })
  const sent = write('Hello')
  await vi.waitFor(() => expect(peer.requests('im/send')).toHaveLength(1))
  await service.login('1001', (await peer.as<{ token: string }>(1001, 'GET /token/tim')).token)
  expect((await sent).status).toBe('sent')
})
