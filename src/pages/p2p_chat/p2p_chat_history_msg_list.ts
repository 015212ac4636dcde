import { im } from '../../services/im/im'
import type { ImMessage } from '../../services/im/im_sdk'
import { onSignIn } from '../../services/state_manager/authentication_state'
import { Logger } from '../../utils/logger/logger'
import { type Pages, PagingController } from '../../widgets/list_view/paging_controller'

/** The messages of a private chat, newest first. It begins without any, so that new ones have their place at once. */
export class P2PChatHistoryMsgList extends PagingController<ImMessage> {
  constructor(readonly targetUID: string) {
    super()
  }

  override build(): Pages<ImMessage> {
    this.onDispose(onSignIn(() => this.forget()))
    this.onDispose(
      im.on('message', (message) => {
        if (message.userID !== this.targetUID) return
        this.add(message)
        if (!message.isSelf) this.markC2CMessageAsRead()
      }),
    )
    this.onDispose(im.on('messageChanged', (message) => message.userID === this.targetUID && this.add(message)))
    this.onDispose(im.on('peerRead', (userID) => userID === this.targetUID && this.#markPeerRead()))
    this.onDispose(im.on('outdated', (userID = this.targetUID) => userID === this.targetUID && this.#loadAnew()))
    return { items: [], next: 1 }
  }

  idOf({ msgID }: ImMessage): string {
    return msgID
  }
  protected async load(page: number, before?: ImMessage): Promise<readonly ImMessage[]> {
    if (page > 1) return im.history(this.targetUID, this.pageSize, before?.msgID)
    this.markC2CMessageAsRead()
    if (!before) this.#recall().catch(() => {}) // then only the service remembers
    return im.history(this.targetUID, this.pageSize)
  }

  /** Shows what the phone knows while the first page is on its way. */
  async #recall() {
    const page = await im.recall(this.targetUID, this.pageSize)
    const { value } = this.state
    if (page.length && value?.next === 1) this.state = { value: { ...value, ...this.join(value.items, 1, page) } }
  }

  protected override join(before: readonly ImMessage[], number: number, page: readonly ImMessage[]): Pages<ImMessage> {
    // What has got there or was read meanwhile wasn't yet when the page was made.
    const gone = new Map(before.filter(({ status }) => status === 'sent').map((message) => [message.msgID, message]))
    const list = page
      .filter(({ status, msgID }) => status === 'sent' || !gone.has(msgID))
      .map((message) => (gone.get(message.msgID)?.isPeerRead ? { ...message, isPeerRead: true } : message))
    const hasMore = page.length >= this.pageSize
    if (number > 1) return super.join(before, number, { list, hasMore })
    // After a broken link, what was missed comes one by one as well, beginning with the oldest.
    const known = new Set(list.map(this.idOf))
    const newest = list.find(({ status }) => status === 'sent')
    const isNewer = (message: ImMessage) =>
      message.status === 'sent' ? message.timestamp >= (newest?.timestamp ?? 0) : !isBefore(message, list)
    const kept = before.filter((message) => !known.has(message.msgID) && isNewer(message))
    return super.join(kept, number, { list, hasMore })
  }

  markC2CMessageAsRead(): void {
    im.markRead(this.targetUID).catch((error) => Logger.network('im_error', `markRead ${this.targetUID}`, error))
  }

  /** Puts a message in its place, or in that of its former self. */
  protected add(message: ImMessage): void {
    if (!this.change(message) && !this.#comesWithPage(message)) this.items = placed(message, this.items)
  }

  /** Puts a message in the place of its former self, if that is there. */
  protected change(message: ImMessage): boolean {
    const place = this.items.findIndex(({ msgID }) => msgID === message.msgID)
    const before = this.items[place]
    if (!before) return false
    // What has got there, or was read, stays so when an older report comes late.
    if (before.status === 'sent' && message.status !== 'sent') return true
    const isPeerRead = before.isPeerRead || message.isPeerRead
    // A picture isn't loaded again from elsewhere, unless moderation has put another in its place.
    const { element } = message.element.type === 'image' && !isViolation(message) ? before : message
    const now = { ...message, isPeerRead, element }
    const hasGone = before.status !== 'sent' && message.status === 'sent'
    const others = this.items.toSpliced(place, 1)
    if (!hasGone) this.items = this.items.with(place, now)
    else this.items = this.#comesWithPage(message) ? others : placed(now, others)
    return true
  }

  /** Whether a message stands further up than the user has scrolled. */
  #comesWithPage(message: ImMessage) {
    const { items = [], next = 1 } = this.value ?? {}
    return next > 1 && isBefore(message, items)
  }

  /** What is there stays until then. */
  #loadAnew() {
    this.state = { ...this.state, value: { items: this.items, next: 1 } }
    void this.more()
  }

  #markPeerRead() {
    this.items = this.items.map((message) =>
      message.status === 'sent' && !message.isPeerRead ? { ...message, isPeerRead: true } : message,
    )
  }
}
export const p2PChatHistoryMsgListProvider = P2PChatHistoryMsgList.provider('p2PChatHistoryMsgListProvider')

/** What was missed comes late, and what is on its way stays last until it has gone. */
function placed(message: ImMessage, list: readonly ImMessage[]): readonly ImMessage[] {
  if (message.status === 'sending') return [message, ...list]
  const place = list.findIndex(({ status, timestamp }) => status !== 'sending' && timestamp <= message.timestamp)
  return list.toSpliced(place < 0 ? list.length : place, 0, message)
}

/** Whether a message is older than a list. What is on its way is newer, whatever the phone's clock says. */
const isBefore = ({ status, timestamp }: ImMessage, list: readonly ImMessage[]) =>
  status !== 'sending' && timestamp < (list.at(-1)?.timestamp ?? 0)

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
