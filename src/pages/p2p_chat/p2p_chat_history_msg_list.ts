import { im } from '#/services/im/im'
import { byAge, type ImConversation, type ImMessage, latestOf } from '#/services/im/im_sdk'
import { localAddress } from '#/services/im/local_picture'
import { coalescing } from '#/utils/async_tasks'
import { Logger } from '#/utils/logger/logger'
import { type Pages, PagingController } from '#/widgets/list_view/paging_controller'

/**
 * The messages of a private chat, newest first. The list starts empty, so that new messages can be added before the
 * first page is loaded.
 */
export class P2PChatHistoryMsgList extends PagingController<ImMessage> {
  constructor(readonly targetUID: string) {
    super()
  }

  override build(): Pages<ImMessage> {
    const isOfChat = ({ userID }: ImMessage) => userID === this.targetUID
    this.onDispose(im.on('message', (message) => isOfChat(message) && this.add(message)))
    // Before the first page is loaded, a changed message may be an old one. Adding it would leave a gap after the new
    // messages, which would never be filled.
    const update = (message: ImMessage) => (this.value?.next === 1 ? this.change(message) : this.add(message))
    this.onDispose(im.on('messageChanged', (message) => isOfChat(message) && update(message)))
    // Right after the start, the service reports unread messages only after the first page has loaded. The open chat
    // has to be marked as read then.
    const isUnread = ({ userID, unreadCount }: ImConversation) => userID === this.targetUID && unreadCount > 0
    this.onDispose(im.on('conversations', (changed) => changed.some(isUnread) && this.markC2CMessageAsRead()))
    this.onDispose(im.on('messageRevoked', ({ msgID }) => this.remove(msgID)))
    this.onDispose(im.on('outdated', (userID = this.targetUID) => userID === this.targetUID && this.#reload()))
    return { items: [], next: 1 }
  }

  idOf({ msgID }: ImMessage): string {
    return msgID
  }
  protected async load(page: number, before?: ImMessage): Promise<readonly ImMessage[]> {
    if (page > 1) return this.#history(before?.msgID)
    void this.markC2CMessageAsRead()
    if (!before) this.#recall().catch(() => {}) // without stored messages, the list waits for the service
    return this.#history()
  }

  /**
   * Loads a page of messages. Also applies changes that are reported during the request, since the response may lack
   * them.
   */
  async #history(before?: string): Promise<readonly ImMessage[]> {
    const news = new Map<string, ImMessage>()
    const end = im.on('messageChanged', (message) => news.set(message.msgID, message))
    const page = await im.history(this.targetUID, this.pageSize, before).finally(end)
    return page.map((message) => latestOf(message, news.get(message.msgID) ?? message))
  }

  /** Shows the messages that are stored on the phone until the first page is loaded. */
  async #recall() {
    const page = await im.recall(this.targetUID, this.pageSize)
    const { value } = this.state
    if (page.length && value?.next === 1) this.state = { value: { ...value, ...this.join(value.items, 1, page) } }
  }

  protected override join(before: readonly ImMessage[], number: number, page: readonly ImMessage[]): Pages<ImMessage> {
    const next = page.length < this.pageSize ? undefined : number + 1
    const newest = page.find(({ status }) => status === 'sent')
    if (number > 1 || !newest) return { items: merged(before, page), next }
    const listed = new Set(page.map(this.idOf))
    const isGapless = before.some(({ msgID }) => listed.has(msgID))
    const isNewer = (message: ImMessage) => byAge(message, message.status === 'sent' ? newest : page.at(-1)!) < 0
    // Older messages stay if there is no gap, because the user may be reading them. Others come with a later page, or
    // were deleted on another device.
    const isThere = (message: ImMessage) =>
      listed.has(message.msgID) || isNewer(message) || (isGapless && byAge(message, page.at(-1)!) > 0)
    return { items: merged(before.filter(isThere), page), next }
  }

  readonly markC2CMessageAsRead = coalescing(() =>
    im.markRead(this.targetUID).catch((error) => Logger.network('im_error', `markRead ${this.targetUID}`, error)),
  )

  /** Adds a message in the right place, unless it is older than the loaded ones: then a later page contains it. */
  protected add(message: ImMessage): void {
    const { items = [], next = 1 } = this.value ?? {}
    const last = next > 1 && items.at(-1)
    this.edit(() => merged(items, [message]).filter((item) => !last || byAge(item, last) <= 0))
  }

  /** Updates a message if it is in the list. */
  protected change(message: ImMessage): void {
    if (this.items.some(({ msgID }) => msgID === message.msgID)) this.add(message)
  }

  /** Loads the first page again. The current messages stay until then. */
  #reload() {
    this.setTemporarily({ items: this.items, next: 1 })
    void this.more()
  }

  /**
   * Keeps only about the two newest pages, because a long list renders slowly. Older messages are loaded again when the
   * user scrolls up.
   */
  forgetOlder(): void {
    const { items, loading } = this.value ?? { items: [] }
    const end = items.findIndex(({ status }, i) => i >= 2 * this.pageSize && status === 'sent') + 1
    if (end && end < items.length && !loading) this.setTemporarily({ items: items.slice(0, end), next: 3 })
  }

  protected remove(id: string): void {
    this.edit((items) => items.filter(({ msgID }) => msgID !== id))
  }
}
export const p2PChatHistoryMsgListProvider = P2PChatHistoryMsgList.provider('p2PChatHistoryMsgListProvider')

/** Merges new versions of messages into a list, and sorts it. Each message appears once, in its latest version. */
function merged(list: readonly ImMessage[], news: readonly ImMessage[]): readonly ImMessage[] {
  const all = new Map(list.map((message) => [message.msgID, message]))
  for (const message of news) {
    const known = all.get(message.msgID)
    // A picture that was chosen on this phone keeps its local URL, unless moderation has replaced it.
    const isSame = known && localAddress(known) && !isViolation(message)
    all.set(message.msgID, { ...latestOf(known, message), ...(isSame && { element: known.element }) })
  }
  return [...all.values()].sort(byAge)
}

/** Whether moderation has replaced the content of a message. */
function isViolation({ cloudCustomData }: ImMessage): boolean {
  if (!cloudCustomData) return false
  try {
    return JSON.parse(cloudCustomData).type === 0
  } catch (error) {
    Logger.error('parse_error', 'p2p chat cloudCustomData parse error', error)
    return false
  }
}
