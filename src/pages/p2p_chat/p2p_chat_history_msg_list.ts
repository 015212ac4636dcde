import { im } from '#/services/im/im'
import { byAge, type ImConversation, type ImMessage, latestOf } from '#/services/im/im_sdk'
import { localAddress } from '#/services/im/local_picture'
import { coalescing } from '#/utils/async_tasks'
import { Logger } from '#/utils/logger/logger'
import { type Pages, PagingController } from '#/widgets/list_view/paging_controller'

/** The messages of a private chat, newest first. It begins without any, so that new ones have their place at once. */
export class P2PChatHistoryMsgList extends PagingController<ImMessage> {
  constructor(readonly targetUID: string) {
    super()
  }

  override build(): Pages<ImMessage> {
    const isOfChat = ({ userID }: ImMessage) => userID === this.targetUID
    this.onDispose(im.on('message', (message) => isOfChat(message) && this.add(message)))
    // Before the first page, one that has changed may stand further up: what lies between would never come.
    const update = (message: ImMessage) => (this.value?.next === 1 ? this.change(message) : this.add(message))
    this.onDispose(im.on('messageChanged', (message) => isOfChat(message) && update(message)))
    // Right after a start, the service tells only later what was unread.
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
    if (!before) this.#recall().catch(() => {}) // then only the service remembers
    return this.#history()
  }

  /** What was told of the messages meanwhile counts, too, for the answer may not know of it. */
  async #history(before?: string): Promise<readonly ImMessage[]> {
    const news = new Map<string, ImMessage>()
    const end = im.on('messageChanged', (message) => news.set(message.msgID, message))
    const page = await im.history(this.targetUID, this.pageSize, before).finally(end)
    return page.map((message) => latestOf(message, news.get(message.msgID) ?? message))
  }

  /** Shows what the phone knows while the first page is on its way. */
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
    // Whoever reads older messages keeps them. What else was there comes with a later page, or was deleted elsewhere.
    const isThere = (message: ImMessage) =>
      listed.has(message.msgID) || isNewer(message) || (isGapless && byAge(message, page.at(-1)!) > 0)
    return { items: merged(before.filter(isThere), page), next }
  }

  readonly markC2CMessageAsRead = coalescing(() =>
    im.markRead(this.targetUID).catch((error) => Logger.network('im_error', `markRead ${this.targetUID}`, error)),
  )

  /** Puts a message in its place. One that stands further up than the user has scrolled comes with its page. */
  protected add(message: ImMessage): void {
    const { items = [], next = 1 } = this.value ?? {}
    const last = next > 1 && items.at(-1)
    this.edit(() => merged(items, [message]).filter((item) => !last || byAge(item, last) <= 0))
  }

  /** Tells what has become of a message, if that is still there. */
  protected change(message: ImMessage): void {
    if (this.items.some(({ msgID }) => msgID === message.msgID)) this.add(message)
  }

  /** What is there stays until then. */
  #reload() {
    this.setTemporarily({ items: this.items, next: 1 })
    void this.more()
  }

  /**
   * Leaves the newest pages. The others come again when somebody reads up there; until then they only take time to
   * draw.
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

/** Each message once, as the latest news tell, and in its place. */
function merged(list: readonly ImMessage[], news: readonly ImMessage[]): readonly ImMessage[] {
  const all = new Map(list.map((message) => [message.msgID, message]))
  for (const message of news) {
    const known = all.get(message.msgID)
    // A picture that was chosen here isn't loaded from elsewhere, unless moderation has put another in its place.
    const isSame = known && localAddress(known) && !isViolation(message)
    all.set(message.msgID, { ...latestOf(known, message), ...(isSame && { element: known.element }) })
  }
  return [...all.values()].sort(byAge)
}

/** Whether moderation has replaced the content. */
function isViolation({ cloudCustomData }: ImMessage): boolean {
  if (!cloudCustomData) return false
  try {
    return JSON.parse(cloudCustomData).type === 0
  } catch (error) {
    Logger.error('parse_error', 'p2p chat cloudCustomData parse error', error)
    return false
  }
}
