import { randomUUID } from 'node:crypto'
import type { Kind } from '#/model/record'
import type { ImConversation, ImElement, ImEvent, ImMessage } from '#/services/im/im_sdk'
import { push } from '../../link'
import { anyJson, bool, int, now, onReset, opt, origin, post, refuse, rpc, table, text, users } from '../../peer'
import { addToBill, USD } from '../money/wallet'
import { hasBlocked } from '../people/relations'
import { firstMessages } from './first_messages'

interface Message {
  readonly msgID: string
  readonly from: string
  readonly to: string
  readonly timestamp: number
  readonly sequence: number
  element: ImElement
  cloudCustomData?: string
  isPeerRead: boolean
}
/** All messages, oldest first. */
let messages: Message[] = []
onReset(() => {
  const time = Math.floor(now() / 1000)
  messages = firstMessages()
    .map(({ minutesAgo, ...message }, i) => ({
      ...message,
      msgID: `first-${i}`, // always the same, because phones store messages by id
      timestamp: time - 60 * minutesAgo,
      sequence: i,
      isPeerRead: minutesAgo > 1500, // everything older than 25 hours
    }))
    .sort((a, b) => a.timestamp - b.timestamp)
  for (const { from, to, timestamp, element } of messages) {
    const { type, payload } = element.type === 'custom' ? JSON.parse(element.data) : {}
    const ofReceiver = { targetUid: Number(from), time: 1000 * timestamp }
    if (type === 'transferAccounts') {
      const { num, digitalCurrency, remark } = JSON.parse(payload)
      addToBill(Number(to), num, 'Transfer', digitalCurrency, { ...ofReceiver, remark })
    } else if (type === 'TransferNoticeIMMsg') {
      const { id, amount, digitalCurrency } = JSON.parse(payload)
      const worth = digitalCurrency === USD ? 100 * amount : amount
      addToBill(Number(to), worth, 'Transfer', digitalCurrency, { ...ofReceiver, objId: id })
      addToBill(Number(from), -worth, 'Transfer', digitalCurrency, { ...ofReceiver, objId: id, targetUid: Number(to) })
    }
  }
})
/** A user's settings for a chat, and the messages that they have deleted there. The key is `USER PARTNER`. */
const side = table((_: string) => ({ isPinned: false, isMuted: false, deleted: new Set<Message>() }))

const otherOf = (me: string, { from, to }: Message) => (from === me ? to : to === me ? from : undefined)
const talk = (me: string, other: string) =>
  messages.filter((message) => otherOf(me, message) === other && !side(`${me} ${other}`).deleted.has(message))

const faceOf = (user: string) => {
  const isAssistant = ['10001', '10002', '10003'].includes(user)
  const faceUrl = isAssistant ? `${origin}/demo/faces/${user}.webp` : users.get(Number(user))?.avatar
  return faceUrl ? { faceUrl } : {}
}
const seenBy = (me: string, { from, to, ...message }: Message): ImMessage => ({
  ...message,
  userID: from === me ? to : from,
  sender: from,
  ...faceOf(from),
  isSelf: from === me,
  status: 'sent',
})
const isUnread = (me: string) => (message: Message) => message.to === me && !message.isPeerRead
function conversation(me: string, other: string): ImConversation {
  const { isPinned, isMuted } = side(`${me} ${other}`)
  const all = talk(me, other)
  const last = all.at(-1)
  return {
    conversationID: `c2c_${other}`,
    userID: other,
    showName: users.get(Number(other))?.nick ?? '',
    ...faceOf(other),
    isPinned,
    isMuted,
    unreadCount: all.filter(isUnread(me)).length,
    ...(last && { lastMessage: seenBy(me, last) }),
  }
}
/** Returns the chats of a user: pinned ones first, then those with the latest messages. */
const conversations = (me: string) =>
  [...new Set(messages.map((message) => otherOf(me, message)).reverse())]
    .filter((other) => other !== undefined && talk(me, other).length > 0)
    .map((other) => conversation(me, other!))
    .sort((a, b) => Number(b.isPinned) - Number(a.isPinned))
const unread = (me: string) =>
  conversations(me).reduce((sum, { isMuted, unreadCount }) => sum + (isMuted ? 0 : unreadCount), 0)

type ImEventListener = (user: string, ...news: ImEvent) => void
const listeners = new Set<ImEventListener>()
/** Calls a function for each event that users receive. Returns a function that ends this. */
export function listenToEvents(hear: ImEventListener): () => void {
  listeners.add(hear)
  return () => listeners.delete(hear)
}

/** All events for each user, so that devices can load what they missed while they were offline. */
const eventsOf = table((_user: string): ImEvent[] => [])
function tell(user: string, ...news: ImEvent[]) {
  eventsOf(user).push(...news)
  for (const item of news) for (const hear of listeners) hear(user, ...item)
  push(`im:${user}`, 'news', null)
}
const show = (me: string, other: string) => {
  if (talk(me, other).length) tell(me, ['conversations', [conversation(me, other)]], ['totalUnread', unread(me)])
}

let written = 0
/** Sends a message. The sender can also be a system account, such as 10000. */
export function write(from: string, to: string, element: ImElement, msgID: string = randomUUID()): ImMessage {
  const known = messages.find((message) => message.msgID === msgID)
  if (known) return seenBy(from, known) // the client repeats a message if the response got lost
  const timestamp = Math.floor(now() / 1000)
  const message = { msgID, from, to, timestamp, sequence: ++written, element, isPeerRead: false }
  messages.push(message)
  for (const user of new Set([from, to])) {
    tell(user, ['message', seenBy(user, message)])
    show(user, user === from ? to : from)
  }
  return seenBy(from, message)
}
const element = anyJson as Kind<ImElement>

/** Signs the user out on other devices. Returns the number of the user's latest event. */
rpc('im/login', {}, ({ user }) => {
  tell(`${user.uid}`, ['kickedOffline'])
  return eventsOf(`${user.uid}`).length
})
rpc('im/news', { after: int }, ({ after, user }) => {
  const all = eventsOf(`${user.uid}`)
  return { all: all.length, news: all.slice(after) }
})
/** Cards that users may send. All others come from the server. */
const ofUsers = ['shareRoom', 'shareParty']
rpc('im/send', { msgID: opt(text), userID: text, element }, ({ msgID, userID, element, user }) => {
  if (element.type === 'custom' && !ofUsers.includes(JSON.parse(element.data).type)) refuse('Users may not send this')
  if (hasBlocked(Number(userID), user.uid)) refuse('You are on the blacklist', 20007)
  return write(`${user.uid}`, userID, element, msgID ?? undefined)
})
rpc('im/conversations', {}, ({ user }) => conversations(`${user.uid}`).slice(0, 100))
rpc('im/unread', {}, ({ user }) => unread(`${user.uid}`))
/** Returns messages, newest first. With `before`, only those that are older than that message. */
rpc('im/history', { userID: text, count: int, before: opt(text) }, ({ userID, count, before, user }) => {
  const list = talk(`${user.uid}`, userID).reverse()
  const start = list.findIndex(({ msgID }) => msgID === before) + 1
  if (before && !start) return []
  return list.slice(start, start + count).map((message) => seenBy(`${user.uid}`, message))
})
rpc('im/read', { userID: opt(text) }, ({ userID, user }) => {
  const me = `${user.uid}`
  const read = messages.filter((message) => isUnread(me)(message) && (!userID || message.from === userID))
  for (const message of read) message.isPeerRead = true
  for (const writer of new Set(read.map(({ from }) => from))) {
    const news = read.filter(({ from }) => from === writer).map((message) => seenBy(writer, message))
    tell(writer, ...news.map((message): ImEvent => ['messageChanged', message]))
    show(me, writer)
  }
})
rpc('im/pin', { userID: text, isPinned: bool }, ({ userID, isPinned, user }) => {
  side(`${user.uid} ${userID}`).isPinned = isPinned
  show(`${user.uid}`, userID)
})
rpc('im/mute', { userID: text, isMuted: bool }, ({ userID, isMuted, user }) => {
  side(`${user.uid} ${userID}`).isMuted = isMuted
  show(`${user.uid}`, userID)
})
rpc('im/delete', { userID: text }, ({ userID, user }) => {
  for (const message of talk(`${user.uid}`, userID)) side(`${user.uid} ${userID}`).deleted.add(message)
  tell(`${user.uid}`, ['totalUnread', unread(`${user.uid}`)])
})

/** Checks a text. It is refused if it contains "spam". */
post('/api/shumei/audit', { receiveUid: int, type: text, content: text }, ({ content }) => !/spam/i.test(content))

// For tests: actions of the messaging service and the system accounts.
rpc('im/receive', { from: text, element }, ({ from, element, user }) => write(from, `${user.uid}`, element))
rpc('im/moderate', { msgID: text, element: opt(element), cloudCustomData: text }, ({ msgID, ...changes }) => {
  const message = messages.find((message) => message.msgID === msgID) ?? refuse(`there is no message ${msgID}`)
  message.cloudCustomData = changes.cloudCustomData
  if (changes.element) message.element = changes.element
  for (const user of new Set([message.from, message.to])) tell(user, ['messageChanged', seenBy(user, message)])
})
rpc('im/revoke', { msgID: text }, ({ msgID }) => {
  const message = messages.find((message) => message.msgID === msgID) ?? refuse(`there is no message ${msgID}`)
  messages = messages.filter((other) => other !== message)
  for (const user of new Set([message.from, message.to])) {
    tell(user, ['messageRevoked', seenBy(user, message)])
    show(user, otherOf(user, message)!)
  }
})
