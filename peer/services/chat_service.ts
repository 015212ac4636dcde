import type { AddressInfo } from 'node:net'
import { type WebSocket, WebSocketServer } from 'ws'
import type { ImConversation, ImElement, ImEvent, ImMessage } from '#/services/im/im_sdk'
import { now, run } from '../peer'
import { listenToEvents } from '../world/messages/im'

/** Calls one of the peer's own messaging endpoints for a user. */
const ask = <T>(me: string, name: string, given: object = {}) => run(`RPC im/${name}`, { ...given }, Number(me)) as T
/** Address to which pictures are uploaded, and from which they are loaded. */
const STORE = 'https://store.my-imcloud.com/picture'
const account = (user: string) => `144115${user}`

/** The number that distinguishes messages of the same second. The package chooses it for the messages that it sends. */
const randomOf = ({ msgID, sequence }: ImMessage) => (/^\d+$/.test(msgID) ? Number(msgID) : 1_000_000 + sequence)
function bodyOf(element: ImElement): object {
  if (element.type === 'text') return { MsgType: 'TIMTextElem', MsgContent: { Text: element.text } }
  if (element.type !== 'image') return { MsgType: 'TIMCustomElem', MsgContent: { Data: (element as any).data } }
  const { original, width = 0, height = 0 } = element
  const ImageInfoArray = [1, 2, 3].map((size) => ({
    ...{ Type: size, Size: 1, URL: original },
    ...{ Width: Math.round(width / size), Height: Math.round(height / size) },
  }))
  return { MsgType: 'TIMImageElem', MsgContent: { UUID: original, ImageFormat: 1, ImageInfoArray } }
}
function elementOf({ MsgType, MsgContent }: any): ImElement {
  if (MsgType === 'TIMTextElem') return { type: 'text', text: MsgContent.Text }
  if (MsgType === 'TIMCustomElem') return { type: 'custom', data: MsgContent.Data }
  const [largest] = MsgContent.ImageInfoArray.toSorted((a: any, b: any) => b.Width - a.Width)
  const { URL: original, Width: width, Height: height } = largest
  return { type: 'image', thumbnail: original, original, width, height }
}
function written(me: string, message: ImMessage): object {
  const { sender, userID, isSelf, timestamp, sequence, element, cloudCustomData = '' } = message
  return {
    ...{
      From_Account: sender,
      To_Account: isSelf ? userID : me,
      SenderTinyId: account(sender),
      TinyId: account(sender),
    },
    ...{ MsgSeq: sequence, MsgRandom: randomOf(message), MsgTimeStamp: timestamp, MsgClientTime: timestamp },
    ...{ MsgBody: [bodyOf(element)], CloudCustomData: cloudCustomData, MsgVersion: 0, MsgFlagBits: 0 },
  }
}

const history = (me: string, userID: string) => ask<ImMessage[]>(me, 'history', { userID, count: 10_000 })
/** Returns when the latest message that the partner has read was sent, in seconds. */
const readTime = (me: string, userID: string) =>
  history(me, userID).find(({ isSelf, isPeerRead }) => isSelf && isPeerRead)?.timestamp ?? 0

/** Handlers for the requests of the package. Their responses have only the fields that it reads. */
const answers: Record<string, (me: string, body: any) => object> = {
  wslogin: (me) => ({
    A2Key: 'key',
    TinyId: account(me),
    HelloInterval: 120,
    InstId: 1,
    TimeStamp: Math.floor(now() / 1000),
  }),
  /** After a lost connection, the package sends the cookie of its last response, and gets the messages since then. */
  getmsg(me, { Cookie }) {
    const chats = ask<ImConversation[]>(me, 'conversations')
    const unread = chats.filter(({ unreadCount }) => unreadCount)
    const missed = Cookie
      ? chats
          .flatMap(({ userID }) => history(me, userID))
          .filter(({ isSelf, timestamp }) => !isSelf && timestamp >= Number(Cookie))
      : []
    return {
      ...{ Cookie: `${Math.floor(now() / 1000)}`, SyncFlag: 2 },
      MsgList: missed.map((message) => written(me, message)),
      C2CPairUnreadCount: unread.map(({ userID, unreadCount }) => ({ From_Account: userID, UnreadCount: unreadCount })),
    }
  },
  black_list_get: () => ({ StartIndex: 0, CurruentSequence: 0, BlackListItem: [] }),
  page_get(me) {
    const items = ask<ImConversation[]>(me, 'conversations').map((item) => {
      const { userID, showName, faceUrl, isPinned, isMuted, lastMessage } = item
      const { timestamp, sequence, sender, element } = lastMessage!
      return {
        ...{ Type: 1, To_Account: userID, PeerNick: showName, PeerAvatar: faceUrl },
        ...{ MsgTimeStamp: timestamp, MsgSeq: sequence, LastC2CMsgFromAccount: sender, LastMsgFlags: 0 },
        ...{ C2cPeerReadTime: readTime(me, userID), TopFlags: Number(isPinned), MsgRecvOption: isMuted ? 2 : 0 },
        LastMsg: { MsgBody: [bodyOf(element)] },
      }
    })
    return { CompleteFlag: 1, TimeStamp: 0, StartIndex: 0, TopTimeStamp: 0, TopStartIndex: 0, SessionItem: items }
  },
  getroammsg(me, { Peer_Account, MaxCnt, MsgKey }) {
    const start = Number(MsgKey || 0)
    const all = history(me, Peer_Account)
    const page = all.slice(start, start + MaxCnt)
    return {
      ...{ MsgCnt: page.length, Complete: Number(start + MaxCnt >= all.length), MsgKey: `${start + MaxCnt}` },
      ...{ LastMsgTime: page.at(-1)?.timestamp ?? 0, MsgList: page.map((message) => written(me, message)).reverse() },
    }
  },
  get_peer_read_time: (me, { To_Account }) => ({ ReadTime: To_Account.map((user: string) => readTime(me, user)) }),
  portrait_get_all: (_, { UserItem }) => ({
    UserProfileItem: UserItem.map(({ To_Account }: any) => ({ To_Account, ProfileItem: [], ResultCode: 0 })),
  }),
  sendmsg(me, { To_Account, MsgRandom, MsgBody }) {
    const message = { userID: To_Account, msgID: `${MsgRandom}`, element: elementOf(MsgBody[0]) }
    const { timestamp, sequence } = ask<ImMessage>(me, 'send', message)
    return { MsgTime: timestamp, MsgSeq: sequence, MsgKey: message.msgID }
  },
  // Before a picture is sent, the package uploads it, and asks for its address in three sizes.
  simple_sig: () => ({
    rpt_pre_sig: [
      {
        ...{ uint32_file_id: 1, uint32_exist_flag: 0, str_file_key: 'key' },
        ...{ str_upload_url: `${STORE}?key`, str_download_url: STORE },
      },
    ],
  }),
  get_imageinfo: () => ({
    rpt_msg_image_info: [1, 2, 3].map((size) => ({
      ...{ uint32_image_type: size, str_url: `${STORE}?size=${size}` },
      ...{ uint32_width: 600 / size, uint32_height: 300 / size },
    })),
  }),
  msgreaded(me, { C2CMsgReaded }) {
    for (const { To_Account } of C2CMsgReaded.C2CMsgReadedItem) ask(me, 'read', { userID: To_Account })
    return {}
  },
}

/** Events that the service sends by itself, made from the events of the peer. */
const notices: { [E in ImEvent[0]]?: (me: string, news: any) => object | false } = {
  message: (me, message: ImMessage) => !message.isSelf && { Event: 1, C2cMsgArray: [written(me, message)] },
  messageChanged(me, message: ImMessage) {
    if (message.cloudCustomData) return { Event: 15, C2cMsgModNotifys: [{ ...written(me, message), MsgVersion: 1 }] }
    const read = { To_Account: message.userID, UinPairReadArray: [{ LastReadTime: message.timestamp }] }
    return { Event: 10, C2cNotifyMsgArray: [{ C2cReadedReceipt: read }] }
  },
  messageRevoked: (me, message: ImMessage) => ({
    Event: 10,
    C2cNotifyMsgArray: [{ WithdrawC2cMsgNotify: { C2cWithdrawInfoArray: [written(me, message)] } }],
  }),
  kickedOffline: () => ({ Event: 10, C2cNotifyMsgArray: [{ KickoutMsgNotify: { KickType: 2, NewInstInfo: {} } }] }),
}

/**
 * Plays the server of the official chat package, as far as the package uses it. It has the same messages as the peer.
 */
export async function startChatService() {
  const server = new WebSocketServer({ port: 0, host: '127.0.0.1' })
  const sockets = new Map<WebSocket, string>()
  server.on('connection', (socket) => {
    const answer = (head: object, body: object) => socket.send(Buffer.from(JSON.stringify({ head, body })))
    socket.on('close', () => sockets.delete(socket))
    socket.on('message', (data) => {
      const { head, body } = JSON.parse(`${data}`)
      const command = head.servcmd.split('.').pop()
      // After a lost connection, requests have only the account id of the first login, and some arrive before the next
      // login.
      const me = head.identifier ?? head.tinyid.replace(account(''), '')
      if (command === 'wslogin') sockets.set(socket, me)
      const reply = answers[command]?.(me, body)
      answer(head, { ActionStatus: 'OK', ErrorCode: 0, ErrorInfo: '', ...reply })
    })
  })
  const end = listenToEvents((user, event, ...[news]) => {
    const notice = notices[event]?.(user, news)
    const push = { head: { servcmd: 'im_open_push.msg_push' }, body: { EventArray: [notice] } }
    for (const [socket, owner] of sockets) if (notice && owner === user) socket.send(Buffer.from(JSON.stringify(push)))
  })
  await new Promise((ready) => server.once('listening', ready))
  return {
    origin: `ws://127.0.0.1:${(server.address() as AddressInfo).port}`,
    /** Closes all connections, as a network failure would. */
    cut() {
      for (const socket of sockets.keys()) socket.terminate()
    },
    stop() {
      end()
      server.close()
    },
  }
}
