import { Centrifuge } from 'centrifuge/build/protobuf'

/** 1 is text, 2 custom data, 3 a picture. */
export type ImElement = { type: 1; text: string } | { type: 2; data: string } | { type: 3; url: string }
export interface ImMessage {
  msgID: string
  userID: string
  sender: string
  isSelf: boolean
  isPeerRead: boolean
  timestamp: number
  element: ImElement
}
export interface ImConversation {
  userID: string
  showName?: string
  faceUrl?: string
  isPinned: boolean
  unreadCount: number
  lastMessage: ImMessage | null
}
export interface ImEvents {
  connecting?(): void
  connected?(): void
  disconnected?(code: number, reason: string): void
  /** The account has signed in on another device. */
  kickedOffline?(): void
  message?(message: ImMessage): void
  conversation?(conversation: ImConversation): void
  /** The user has read all that was written to them. */
  read?(by: { userID: string }): void
}

/** Private messages, carried by the peer. */
export class PeerImSdk {
  readonly #device = crypto.randomUUID()
  #link: Centrifuge | undefined

  constructor(
    private readonly url: string,
    private readonly events: ImEvents,
  ) {}

  async login(userID: string, userSig: string): Promise<void> {
    const [pass = '', key = ''] = userSig.split(' ')
    const link = (this.#link = new Centrifuge(this.url, { getToken: async () => pass }))
    link.on('connecting', () => this.events.connecting?.())
    link.on('connected', () => this.events.connected?.())
    link.on('disconnected', ({ code, reason }) => this.events.disconnected?.(code, reason))
    const inbox = link.newSubscription(`im:${userID}`, { getToken: async () => key })
    inbox.on('publication', ({ data }) => {
      const { event, payload } = decode(data)
      if (event !== 'login') return this.events[event as 'message']?.(payload)
      if (payload.device === this.#device) return
      this.logout()
      this.events.kickedOffline?.()
    })
    inbox.subscribe()
    link.connect()
    await inbox.ready()
    await this.#call('login', { device: this.#device })
  }
  logout(): void {
    this.#link?.disconnect()
  }

  conversations = (): Promise<ImConversation[]> => this.#call('conversations')
  /** Newest first. The next page follows the last message of this one. */
  history = (userID: string, count: number, before?: string): Promise<ImMessage[]> =>
    this.#call('history', { userID, count, before })
  send = (userID: string, element: ImElement): Promise<ImMessage> => this.#call('send', { userID, element })
  markRead = (userID: string): Promise<null> => this.#call('read', { userID })
  pin = (userID: string, isPinned: boolean): Promise<null> => this.#call('pin', { userID, isPinned })
  deleteConversation = (userID: string): Promise<null> => this.#call('delete', { userID })

  async #call<T>(method: string, given = {}): Promise<T> {
    const { data } = await this.#link!.rpc(`im/${method}`, new TextEncoder().encode(JSON.stringify(given)))
    return decode(data)
  }
}
const decode = (data: Uint8Array) => JSON.parse(new TextDecoder().decode(data))
