import { randomUUID } from 'node:crypto'
import { push } from '../link'
import { anyJson, bool, int, now, onReset, opt, rpc, text, users } from '../peer'

interface Message {
  msgID: string
  from: string
  to: string
  timestamp: number
  element: unknown
  isPeerRead: boolean
}
const messages: Message[] = []
/** What one side has pinned or deleted: its user, and the conversation or message. */
const pinned = new Set<string>()
const deleted = new Set<string>()
onReset(() => {
  messages.length = 0
  pinned.clear()
  deleted.clear()
})

const talk = (me: string, other: string) =>
  messages.filter(
    ({ from, to, msgID }) =>
      ((from === me && to === other) || (from === other && to === me)) && !deleted.has(`${me} ${msgID}`),
  )
const seenBy = (me: string, { from, to, ...message }: Message) => ({
  ...message,
  sender: from,
  userID: from === me ? to : from,
  isSelf: from === me,
})
function conversation(me: string, other: string) {
  const { nick, avatar } = users.get(Number(other)) ?? {}
  const last = talk(me, other).at(-1)
  const unreadCount = talk(me, other).filter(({ to, isPeerRead }) => to === me && !isPeerRead).length
  const isPinned = pinned.has(`${me} ${other}`)
  return {
    userID: other,
    showName: nick,
    faceUrl: avatar,
    isPinned,
    unreadCount,
    lastMessage: last ? seenBy(me, last) : null,
  }
}
const show = (me: string, other: string) => push(`im:${me}`, 'conversation', conversation(me, other))

/** Writes a message. Accounts of the system, such as 10000, can write too. */
export function write(from: string, to: string, element: unknown) {
  const message = { msgID: randomUUID(), from, to, timestamp: Math.floor(now() / 1000), element, isPeerRead: false }
  messages.push(message)
  push(`im:${to}`, 'message', seenBy(to, message))
  show(to, from)
  show(from, to)
  return seenBy(from, message)
}
rpc('im/send', { userID: text, element: anyJson }, ({ userID, element, user }) => write(`${user.uid}`, userID, element))
rpc('im/conversations', {}, ({ user }) => {
  const me = `${user.uid}`
  const others = new Set(messages.flatMap(({ from, to }) => (from === me ? to : to === me ? from : [])))
  return [...others].filter((other) => talk(me, other).length).map((other) => conversation(me, other))
})
/** Newest first, from the message that came before `before`. */
rpc('im/history', { userID: text, count: int, before: opt(text) }, ({ userID, count, before, user }) => {
  const list = talk(`${user.uid}`, userID).reverse()
  const start = list.findIndex(({ msgID }) => msgID === before) + 1
  return list.slice(start, start + count).map((message) => seenBy(`${user.uid}`, message))
})
rpc('im/read', { userID: text }, ({ userID, user }) => {
  for (const message of talk(`${user.uid}`, userID)) if (message.from === userID) message.isPeerRead = true
  push(`im:${userID}`, 'read', { userID: `${user.uid}` })
  show(`${user.uid}`, userID)
})
rpc('im/pin', { userID: text, isPinned: bool }, ({ userID, isPinned, user }) => {
  pinned[isPinned ? 'add' : 'delete'](`${user.uid} ${userID}`)
  show(`${user.uid}`, userID)
})
rpc('im/delete', { userID: text }, ({ userID, user }) => {
  for (const { msgID } of talk(`${user.uid}`, userID)) deleted.add(`${user.uid} ${msgID}`)
})
/** A second device signs in: the first one hears of it, and goes. */
rpc('im/login', { device: text }, ({ device, user }) => push(`im:${user.uid}`, 'login', { device }))
