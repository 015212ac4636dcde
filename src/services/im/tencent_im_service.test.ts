// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { ImError, type ImEvent } from './im_sdk'
import { TencentImService } from './tencent_im_service'

const answer = async (data: object) => ({ data })
const refusal = (code: number, message = '') => Promise.reject(Object.assign(new Error(message), { code }))

let written = 0

/** A fake of the SDK. Like the real one, it returns 15 messages at a time, and changes its objects later. */
class Chat {
  isReady = () => false
  #hear: Record<string, Function> = {}
  all = Array.from({ length: 40 }, (_, i) => said(`${i}`, { ID: `old-${i}`, time: i }))
  conversations = [conversation('7'), conversation('8'), { ...conversation('7'), conversationID: 'GROUP1' }]
  send = vi.fn((message: Message) => answer({ message: Object.assign(message, { status: 'success' }) }))
  tell = (event: string, data?: unknown) => this.#hear[event]!({ data })
  on(event: string, hear: Function) {
    this.#hear[event] = hear
  }
  setLogLevel() {}
  registerPlugin() {}
  async login() {
    setTimeout(() => {
      this.isReady = () => true
      this.tell('sdkStateReady')
    })
  }
  getConversationList = () => answer({ conversationList: this.conversations })
  #isReading = false
  async getMessageList({ nextReqMessageID }: { nextReqMessageID?: string }) {
    if (this.#isReading) return answer({ messageList: [], isCompleted: false })
    this.#isReading = true
    await new Promise((done) => setTimeout(done))
    this.#isReading = false
    const end = nextReqMessageID ? this.all.findIndex(({ ID }) => ID === nextReqMessageID) : this.all.length
    const messageList = this.all.slice(Math.max(0, end - 15), end)
    return answer({ messageList, nextReqMessageID: messageList[0]?.ID, isCompleted: end <= 15 })
  }
  createTextMessage = ({ payload }: Pick<Message, 'payload'>) =>
    said(payload.text, { ID: `new-${++written}`, flow: 'out', status: 'unSend' })
  sendMessage = (message: Message) => this.send(message)
  resendMessage = (message: Message) => this.send(message)
}
const said = (text: string, more = {}) => ({
  ID: '',
  conversationID: 'C2C7',
  type: 'TIMTextElem',
  payload: { text },
  from: '7',
  flow: 'in',
  time: 0,
  status: 'success',
  isPeerRead: false,
  ...more,
})
type Message = ReturnType<typeof said>
const conversation = (userID: string) => ({
  conversationID: `C2C${userID}`,
  userProfile: { nick: 'Ben', avatar: '' },
  isPinned: false,
  unreadCount: 0,
  messageRemindType: 'AcceptAndNotify',
  lastMessage: { lastTime: 5, fromAccount: userID, type: 'TIMTextElem', payload: { text: 'Hi' } },
})

const sdk = vi.hoisted(() => ({ chat: undefined as unknown as Chat }))
vi.mock('@tencentcloud/chat/index.es.js', async (load) => {
  const { default: real } = await load<typeof import('@tencentcloud/chat')>()
  return { default: { EVENT: real.EVENT, TYPES: real.TYPES, create: () => sdk.chat } }
})

const push = { title: '', desc: '', ext: '' }
let chat: Chat
let news: ImEvent[]
let service: TencentImService
async function start() {
  sdk.chat = chat = new Chat()
  news = []
  service = await TencentImService.create(1, (...item) => news.push(item))
  await service.login('5', 'sig')
}
beforeEach(async () => {
  localStorage.clear()
  await start()
})

test('history returns pages of the requested size, newest first, also for parallel calls', async () => {
  const ids = async (before?: string) => (await service.history('7', 20, before)).map(({ msgID }) => msgID)
  const wanted = Array.from({ length: 40 }, (_, i) => `old-${39 - i}`)
  expect(await Promise.all([ids(), ids()])).toEqual([wanted.slice(0, 20), wanted.slice(0, 20)])
  expect(await Promise.all([ids('old-20'), ids('old-20')])).toEqual([wanted.slice(20), wanted.slice(20)])
  expect(await ids('old-0')).toEqual([])
  expect(await ids('unknown')).toEqual([])
})

test('only changed conversations are reported, and never groups', async () => {
  expect((await service.conversations()).map(({ conversationID }) => conversationID)).toEqual(['c2c_7', 'c2c_8'])
  chat.tell('onConversationListUpdated', chat.conversations)
  expect(news).toEqual([])
  chat.conversations[1]!.unreadCount = 2
  chat.tell('onConversationListUpdated', chat.conversations)
  expect(news).toMatchObject([['conversations', [{ userID: '8', showName: 'Ben', unreadCount: 2 }]]])
})

test('a reported message stays the same when the SDK changes its own object', () => {
  const message = said('Hi')
  chat.tell('onMessageReceived', [message])
  message.payload.text = 'Bye'
  expect(news).toMatchObject([['message', { userID: '7', element: { text: 'Hi' }, status: 'sent', isSelf: false }]])
})

test('a failed message can be sent again, also after a restart, and always keeps its id', async () => {
  const message = service.create('7', { type: 'text', text: 'Hi' })
  expect(message).toMatchObject({ status: 'sending', isSelf: true })
  chat.send.mockImplementationOnce((sent) => ((sent.status = 'fail'), refusal(2801)))
  const failed = await service.send(message, push)
  expect(failed).toEqual({ ...message, status: 'failed' })

  await start()
  const sent = await service.send(failed, push)
  expect(sent).toMatchObject({ msgID: message.msgID, status: 'sent', element: { text: 'Hi' } })
  const { all } = chat
  await start()
  chat.all = [...all, said('Hi', { ID: `new-${written}` })]
  expect((await service.history('7', 1))[0]!.msgID).toBe(message.msgID)
})

test('sending a message that moderation forbids rejects with the reason', async () => {
  chat.send.mockImplementationOnce(() => refusal(240002, 'Be kind'))
  const sending = service.send(service.create('7', { type: 'text', text: 'Spam' }), push)
  await expect(sending).rejects.toEqual(new ImError(240002, 'Be kind'))
})

test('a picture uses its smallest size as thumbnail and its largest as original, both resized by the service', () => {
  const url = (width: number) => `https://a.test/${width}.png?imageView2/3/w/${width}/h/${width / 2}`
  const imageInfoArray = [600, 1200, 198].map((width) => ({
    width,
    height: width / 2,
    url: width === 198 ? `${url(9)}&a=b` : url(width).split('?')[0],
  }))
  chat.tell('onMessageReceived', [said('', { type: 'TIMImageElem', payload: { imageInfoArray } })])
  const thumbnail = `${url(198)}&a=b`.replace('198.png', '9.png')
  const element = { type: 'image', thumbnail, original: url(1200), width: 1200, height: 600 }
  expect(news).toMatchObject([['message', { element }]])
})

test.each([
  ['userSigExpired', 'userSigExpired'],
  ['multipleDevice', 'kickedOffline'],
])('when the service signs the user out with "%s", the event is "%s"', (type, event) => {
  chat.tell('kickedOut', { type })
  expect(news).toEqual([[event]])
})
