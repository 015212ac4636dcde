import { Centrifuge } from 'centrifuge/build/protobuf'
import { ConfigApi } from '#/services/api/config_api'
import { toSecureUrl } from '#/services/long_link/to_secure_url'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { coalescing } from '#/utils/async_tasks'
import { serverNow } from '#/utils/server_clock'
import type { ImEventHandler, ImService } from './im'
import { FORBIDDEN, type ImConversation, type ImElement, ImError, type ImEvent, type ImMessage } from './im_sdk'
import { fileAt } from './local_picture'

const CONNECTION_CLOSED = 11
/** The longest delay between two attempts to connect, in milliseconds. */
const PAUSE = 2000

/**
 * Private messages over the local server (`peer`). The server numbers the events of each user, so that none is lost or
 * reported twice.
 */
export class PeerImService implements ImService {
  #link: Centrifuge | undefined
  #me = ''
  #lastEvent: number | undefined
  /** Pictures that haven't been sent yet, by message id. */
  readonly #files = new Map<string, File>()
  readonly #written = new Set<string>()

  constructor(private readonly tell: ImEventHandler) {}

  async login(userID: string, userSig: string): Promise<void> {
    this.#me = userID
    const [pass = '', key = ''] = userSig.split(' ')
    const url = toSecureUrl(await ConfigApi.getLongLinkUrl())
    void this.logout() // as late as possible: calls that this interrupts are repeated over the new connection
    const link = new Centrifuge(url, { getToken: async () => pass, maxReconnectDelay: PAUSE })
    this.#link = link
    const isIn = () => this.#link === link && this.#lastEvent !== undefined
    link.on('connecting', () => isIn() && this.tell('connecting'))
    link.on('error', ({ error }) => {
      if (link.state === 'connecting') this.tell('connectFailed', error.code, error.message)
    })
    link.on('disconnected', ({ code, reason }) => {
      if (!code) return
      this.tell('connectFailed', code, reason)
      setTimeout(() => isIn() && link.connect(), PAUSE)
    })
    const inbox = link.newSubscription(`im:${userID}`, { getToken: async () => key })
    inbox.on('subscribed', () => {
      if (!isIn()) return
      this.tell('connected')
      void this.#catchUp()
    })
    inbox.on('publication', ({ data }) => {
      const { event, payload } = decode(data)
      if (event === 'news') void this.#catchUp()
      else this.tell(...([event, ...payload] as ImEvent))
    })
    inbox.subscribe()
    link.connect()
    try {
      await inbox.ready(10_000)
      this.#lastEvent = await this.#call<number>('login')
    } catch (error) {
      link.disconnect()
      throw error instanceof ImError ? error : new ImError(0, `${(error as Error).message}`)
    }
  }

  async logout(): Promise<void> {
    this.#lastEvent = undefined
    this.#link?.disconnect()
  }

  conversations = () => this.#call<ImConversation[]>('conversations')
  deleteConversation = (userID: string) => this.#callAfterEvents<void>('delete', { userID })
  setPinned = (userID: string, isPinned: boolean) => this.#call<void>('pin', { userID, isPinned })
  setMuted = (userID: string, isMuted: boolean) => this.#call<void>('mute', { userID, isMuted })
  totalUnread = () => this.#call<number>('unread')
  markRead = (userID?: string) => this.#call<void>('read', { userID })
  history = (userID: string, count: number, before?: string) =>
    this.#callAfterEvents<ImMessage[]>('history', { userID, count, before })

  create(userID: string, content: Parameters<ImService['create']>[1]): ImMessage {
    const msgID = crypto.randomUUID()
    this.#written.add(msgID)
    let element: ImElement
    if (content.type === 'image') {
      const { file, ...picture } = content
      this.#files.set(msgID, file)
      const original = URL.createObjectURL(file)
      element = { ...picture, thumbnail: original, original }
    } else element = content
    const place = { timestamp: Math.floor(serverNow() / 1000), sequence: 0 }
    return { msgID, userID, sender: this.#me, isSelf: true, ...place, status: 'sending', isPeerRead: false, element }
  }

  async send(message: ImMessage): Promise<ImMessage> {
    const { msgID, userID } = message
    try {
      const sent = await this.#callAfterEvents<ImMessage>('send', {
        msgID,
        userID,
        element: await this.#uploaded(message),
      })
      this.#files.delete(msgID)
      return sent
    } catch (error) {
      if (error instanceof ImError && error.code === FORBIDDEN) throw error
      return { ...message, status: 'failed' }
    }
  }

  async #uploaded({ msgID, element }: ImMessage): Promise<ImElement> {
    if (element.type !== 'image') return element
    const file = this.#files.get(msgID) ?? (await fileAt(element.original!)) // lost at a restart
    const { url } = await TrafficAwareOssUploader.upload(file, 'im', file.type.split('/')[1])
    return { ...element, thumbnail: url, original: url }
  }

  /** Fetches and reports new events. Ignores a failure, since they are fetched again after a reconnect. */
  readonly #catchUp = coalescing(async () => {
    if (this.#lastEvent !== undefined) await this.#fetchEvents(this.#lastEvent).catch(() => {}) // retried on reconnect
  })

  /**
   * Fetches and reports the events with a higher number than `after`. They include sent messages whose response got
   * lost.
   */
  async #fetchEvents(after: number) {
    const { all, news } = await this.#call<{ all: number; news: ImEvent[] }>('news', { after })
    for (const [i, item] of news.entries()) {
      const number = all - news.length + i + 1
      if (this.#lastEvent === undefined || number <= this.#lastEvent) continue
      this.#lastEvent = number
      if (item[0] === 'message' && this.#written.has(item[1].msgID)) this.tell('messageChanged', item[1])
      else this.tell(...item)
      if (item[0] === 'kickedOffline') void this.logout()
    }
    if (this.#lastEvent !== undefined) this.#lastEvent = all // the number is smaller if the peer has restarted
  }

  /**
   * Calls a method, and returns its result only after all older events were reported. Otherwise, these would overwrite
   * the newer messages in the result.
   */
  async #callAfterEvents<T>(method: string, given: object): Promise<T> {
    const [answer] = await Promise.all([this.#call<T>(method, given), this.#catchUp()])
    return answer
  }

  /** Calls a method of the peer. If the connection breaks, calls it again: doing any of them twice does no harm. */
  async #call<T>(method: string, given = {}): Promise<T> {
    try {
      const { data } = await this.#link!.rpc(`im/${method}`, new TextEncoder().encode(JSON.stringify(given)))
      return decode(data)
    } catch (error) {
      const { code, message } = error as ImError
      if (code === CONNECTION_CLOSED) return this.#call(method, given)
      throw new ImError(code, message)
    }
  }
}
const decode = (data: Uint8Array) => JSON.parse(new TextDecoder().decode(data))
