import type { ChatSDK, Conversation, Message } from '@tencentcloud/chat'
import TencentCloudChat from '@tencentcloud/chat/index.es.js'
import TIMUploadPlugin from 'tim-upload-plugin'
import { makeTaskQueue } from '#/utils/async_tasks'
import { MOST_PIXELS } from '#/utils/files/picture_size'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { SpUtil } from '#/utils/sp_util'
import type { ImEventHandler, ImService } from './im'
import {
  byPlace,
  FORBIDDEN,
  type ImConversation,
  type ImElement,
  ImError,
  type ImMessage,
  type OfflinePush,
} from './im_sdk'
import { fileAt } from './local_picture'

const { EVENT, TYPES } = TencentCloudChat
const OWN_IDS = 'im_message_ids'
const UNKNOWN_CONVERSATION = 2500

type Content = Parameters<ImService['create']>[1]

/** Private messages by the official SDK. The SDK modifies its objects later, so everything it returns is copied. */
export class TencentImService implements ImService {
  readonly #chat: ChatSDK
  /** New messages that haven't been sent yet, by id. */
  readonly #unsent = new Map<string, Message>()
  /** The loaded part of each chat, newest first, and the message from which it continues. */
  readonly #chats = new Map<string, { messages: Message[]; next?: string; isWhole: boolean }>()
  readonly #turns = new Map<string, ReturnType<typeof makeTaskQueue>>()
  /** Conversations as last reported, as JSON, to find the changed ones. */
  readonly #conversations = new Map<string, string>()
  /**
   * Our message ids, by those of the SDK. They differ if a failed message is sent after a restart of the application,
   * since the SDK must create it again.
   */
  #ids = new Map<string, string>()
  #becomeReady = () => {}

  /** Creates the client after the previous one has been destroyed, since the SDK allows only one. */
  static async create(appID: number, tell: ImEventHandler): Promise<TencentImService> {
    await TencentImService.#previousDestroyed
    return new TencentImService(appID, tell)
  }
  static #previousDestroyed: Promise<void> | undefined

  private constructor(SDKAppID: number, tell: ImEventHandler) {
    const chat = (this.#chat = TencentCloudChat.create({ SDKAppID }))
    chat.setLogLevel(3)
    chat.registerPlugin({ 'tim-upload-plugin': TIMUploadPlugin })
    const on = <T>(event: string, handle: (data: T) => void) => chat.on(event, ({ data }: { data: T }) => handle(data))
    on(EVENT.SDK_READY, () => this.#becomeReady())
    on<{ state: string }>(EVENT.NET_STATE_CHANGE, ({ state }) => {
      if (state === TYPES.NET_STATE_CONNECTED) tell('connected')
      else if (state === TYPES.NET_STATE_CONNECTING) tell('connecting')
      else tell('connectFailed', 0, state)
    })
    on<{ type: string }>(EVENT.KICKED_OUT, ({ type }) =>
      tell(type === TYPES.KICKED_OUT_USERSIG_EXPIRED ? 'userSigExpired' : 'kickedOffline'),
    )
    on<Message[]>(EVENT.MESSAGE_RECEIVED, (messages) => {
      for (const message of messages) if (isPrivate(message)) tell('message', this.#read(message))
    })
    for (const event of [EVENT.MESSAGE_MODIFIED, EVENT.MESSAGE_READ_BY_PEER])
      on<Message[]>(event, (messages) => {
        for (const message of messages) if (isPrivate(message)) tell('messageChanged', this.#read(message))
      })
    on<Message[]>(EVENT.MESSAGE_REVOKED, (messages) => {
      for (const message of messages)
        if (isPrivate(message)) tell('messageRevoked', { msgID: this.#idOf(message), userID: userOf(message) })
    })
    on<Conversation[]>(EVENT.CONVERSATION_LIST_UPDATED, (all) => {
      const changed = this.#changed(all)
      if (changed.length) tell('conversations', changed)
    })
    on<number>(EVENT.TOTAL_UNREAD_MESSAGE_COUNT_UPDATED, (count) => tell('totalUnread', count))
  }

  async login(userID: string, userSig: string): Promise<void> {
    this.#chats.clear()
    this.#ids = new Map((await SpUtil.getStringList(OWN_IDS, [])).map((ids) => ids.split(' ') as [string, string]))
    const ready = new Promise<void>((resolve) => (this.#becomeReady = resolve))
    await dataOf(this.#chat.login({ userID, userSig }))
    if (!this.#chat.isReady()) await ready
  }
  logout(): Promise<void> {
    // Also cancels a running login. Without a login it rejects, but still destroys the instance.
    TencentImService.#previousDestroyed = this.#chat.destroy().catch(() => {})
    return TencentImService.#previousDestroyed
  }

  async conversations(): Promise<ImConversation[]> {
    const { conversationList } = await dataOf(this.#chat.getConversationList())
    this.#changed(conversationList)
    return conversationList.filter(isPrivate).map(readConversation).sort(byPlace).slice(0, 100)
  }
  async deleteConversation(userID: string): Promise<void> {
    await dataOf(this.#chat.deleteConversation(chatWith(userID))).catch((error: ImError) => {
      if (error.code !== UNKNOWN_CONVERSATION) throw error
    })
    this.#chats.delete(userID)
  }
  async setPinned(userID: string, isPinned: boolean): Promise<void> {
    await dataOf(this.#chat.pinConversation({ conversationID: chatWith(userID), isPinned }))
  }
  async setMuted(userID: string, isMuted: boolean): Promise<void> {
    const messageRemindType = isMuted ? TYPES.MSG_REMIND_ACPT_NOT_NOTE : TYPES.MSG_REMIND_ACPT_AND_NOTE
    await dataOf(this.#chat.setMessageRemindType({ userIDList: [userID], messageRemindType }))
  }
  async totalUnread(): Promise<number> {
    return this.#chat.getTotalUnreadMessageCount()
  }
  async markRead(userID?: string): Promise<void> {
    if (userID) await dataOf(this.#chat.setMessageRead({ conversationID: chatWith(userID) }))
    else await dataOf(this.#chat.setAllMessageRead({ scope: TYPES.READ_ALL_C2C_MSG }))
  }

  /** Loads pages of a chat one after the other, since the SDK returns too little to a second, parallel call. */
  history(userID: string, count: number, before?: string): Promise<ImMessage[]> {
    const turn = this.#turns.get(userID) ?? makeTaskQueue()
    this.#turns.set(userID, turn)
    return turn(() => this.#history(userID, count, before))
  }
  /**
   * Returns up to `count` messages, newest first. Loads as many pages of the SDK as needed: they have 15 messages each.
   */
  async #history(userID: string, count: number, before?: string): Promise<ImMessage[]> {
    const chat = (before && this.#chats.get(userID)) || { messages: [], isWhole: false }
    this.#chats.set(userID, chat)
    for (;;) {
      const start = chat.messages.findIndex((message) => this.#idOf(message) === before) + 1
      const messages = before && !start ? [] : chat.messages.slice(start)
      const page = messages.filter(({ isRevoked }) => !isRevoked).slice(0, count)
      if (page.length === count || chat.isWhole) return page.map((message) => this.#read(message))
      const { next } = chat
      const { messageList, nextReqMessageID, isCompleted } = await dataOf(
        this.#chat.getMessageList({ conversationID: chatWith(userID), ...(next && { nextReqMessageID: next }) }),
      )
      chat.messages.push(...messageList.toReversed())
      chat.next = nextReqMessageID
      chat.isWhole = isCompleted || !messageList.length
    }
  }

  create(userID: string, content: Content): ImMessage {
    const written = this.#write(userID, content)
    this.#unsent.set(written.ID, written)
    const message = this.#read(written)
    if (content.type !== 'image') return message
    const { file, ...picture } = content
    const original = URL.createObjectURL(file)
    return { ...message, element: { ...picture, thumbnail: original, original } }
  }

  async send(message: ImMessage, push: OfflinePush): Promise<ImMessage> {
    const { msgID } = message
    const { title, desc: description, ext: extension } = push
    const options = { offlinePushInfo: { title, description, extension, apnsInfo: { ignoreIOSBadge: true } } }
    try {
      const written = this.#unsent.get(msgID) ?? (await this.#writeAgain(message))
      const hasFailed = written.status === 'fail'
      const sent = await dataOf(
        hasFailed ? this.#chat.resendMessage(written, options) : this.#chat.sendMessage(written, options),
      )
      this.#unsent.delete(msgID)
      await this.#remember(sent.message, msgID)
      return this.#read(sent.message)
    } catch (error) {
      if (error instanceof ImError && error.code === FORBIDDEN) throw error
      return { ...message, status: 'failed' }
    }
  }

  #write(userID: string, content: Content): Message {
    if (!this.#chat.isReady()) throw new ImError(0, 'signed out')
    const to = { to: userID, conversationType: TYPES.CONV_C2C }
    if (content.type === 'image') return this.#chat.createImageMessage({ ...to, payload: { file: content.file } })
    if (content.type === 'text') return this.#chat.createTextMessage({ ...to, payload: { text: content.text } })
    const payload = { data: content.data, description: '', extension: '' }
    return this.#chat.createCustomMessage({ ...to, payload })
  }

  async #writeAgain({ msgID, userID, element }: ImMessage): Promise<Message> {
    const isPicture = element.type === 'image'
    const content = isPicture ? { type: element.type, file: await fileAt(element.original!) } : (element as Content)
    const written = this.#write(userID, content)
    this.#unsent.set(msgID, written)
    await this.#remember(written, msgID)
    return written
  }

  async #remember({ ID }: Message, msgID: string) {
    if (this.#idOf({ ID }) === msgID) return
    this.#ids.set(ID, msgID)
    await SpUtil.setStringList(
      OWN_IDS,
      [...this.#ids].slice(-100).map((ids) => ids.join(' ')),
    )
  }
  #idOf = ({ ID }: Pick<Message, 'ID'>) => this.#ids.get(ID) ?? ID
  #read(message: Message): ImMessage {
    return { ...readMessage(message), msgID: this.#idOf(message) }
  }

  /** Returns the conversations that have changed since the last call. The SDK always reports all of them. */
  #changed(all: Conversation[]): ImConversation[] {
    return all
      .filter(isPrivate)
      .map(readConversation)
      .filter((conversation) => {
        const text = JSON.stringify(conversation)
        const isNew = this.#conversations.get(conversation.userID) !== text
        this.#conversations.set(conversation.userID, text)
        return isNew
      })
  }
}

interface InChat {
  conversationID: string
}
const chatWith = (userID: string) => `C2C${userID}`
const userOf = ({ conversationID }: InChat) => conversationID.slice(3)
const isPrivate = ({ conversationID }: InChat) => conversationID.startsWith('C2C')

async function dataOf(answer: Promise<any>): Promise<any> {
  try {
    return (await answer)?.data
  } catch (error) {
    const { code, message } = error as ImError
    throw new ImError(code ?? 0, message)
  }
}

interface Picture {
  url: string
  width: number
  height: number
}

/** Width and height that are requested for thumbnails, in pixels. The SDK uses the same size. */
const THUMBNAIL = 720

/**
 * Adds a command to a picture's address that makes the service resize it. Pictures that keep their size get it, too,
 * since the service then refuses an SVG: a modified client may have sent one that would use up the memory.
 */
function resizedUrl({ url, width, height }: Picture, most = Infinity): string {
  if (!url.startsWith('http')) return url // not uploaded yet
  const [address, query = ''] = url.split('?')
  const others = query.split('&').filter((part) => part && !part.startsWith('imageView2'))
  return `${address}?${[`imageView2/3/w/${Math.min(width || THUMBNAIL, most)}/h/${Math.min(height || THUMBNAIL, most)}`, ...others].join('&')}`
}
function readElement(type: unknown, payload: any): ImElement {
  const { text, data, imageInfoArray = [] } = payload ?? {}
  if (type === TYPES.MSG_TEXT) return { type: 'text', text: text ?? '' }
  if (type === TYPES.MSG_CUSTOM) return { type: 'custom', data: data ?? '' }
  if (type !== TYPES.MSG_IMAGE) return { type: 'other', ...(text && { text }) }
  const pictures = (imageInfoArray as Picture[]).toSorted((a, b) => a.width - b.width)
  const largest = pictures.findLast(({ width, height }) => width * height <= MOST_PIXELS) ?? pictures.at(-1)
  if (!largest) return { type: 'image' }
  const { width, height } = largest
  return { type: 'image', thumbnail: resizedUrl(pictures[0]!, THUMBNAIL), original: resizedUrl(largest), width, height }
}

/** Returns a user's picture only if it is in our storage, since a modified client can send any address. */
function faceOf(avatar = '') {
  const faceUrl = VomoImageUtils.ofUser(avatar)
  return faceUrl && { faceUrl }
}

const statuses: Record<string, ImMessage['status']> = { unSend: 'sending', fail: 'failed' }
function readMessage(message: Message): ImMessage {
  const { ID, from, avatar, flow, time, sequence, status, isPeerRead, type, payload, cloudCustomData } = message
  return {
    msgID: ID,
    userID: userOf(message),
    sender: from,
    ...faceOf(avatar),
    isSelf: flow === 'out',
    timestamp: time,
    sequence,
    status: statuses[status] ?? 'sent',
    isPeerRead,
    element: readElement(type, payload),
    ...(cloudCustomData && { cloudCustomData }),
  }
}

function readConversation(conversation: Conversation): ImConversation {
  const { remark, userProfile, isPinned, messageRemindType, unreadCount, lastMessage: last } = conversation
  const userID = userOf(conversation)
  const { nick, avatar } = userProfile ?? {}
  const isSelf = last?.fromAccount !== userID
  return {
    conversationID: `c2c_${userID}`,
    userID,
    ...((remark || nick) && { showName: remark || nick }),
    ...faceOf(avatar),
    isPinned,
    isMuted: messageRemindType === TYPES.MSG_REMIND_ACPT_NOT_NOTE,
    unreadCount,
    ...(last?.lastTime && {
      lastMessage: {
        msgID: `${userID} ${last.lastTime} ${last.lastSequence}`, // the SDK doesn't say which message it is
        userID,
        sender: last.fromAccount,
        isSelf,
        timestamp: last.lastTime,
        sequence: last.lastSequence,
        status: 'sent',
        isPeerRead: !!last.isPeerRead,
        element: last.isRevoked ? { type: 'other' } : readElement(last.type, last.payload),
      },
    }),
  }
}
