import { im } from '../../services/im/im'
import type { ImMessage } from '../../services/im/im_sdk'
import { Logger } from '../../utils/logger/logger'
import { type Pages, PagingController } from '../../widgets/list_view/paging_controller'

/** The messages of a private chat, newest first. It begins without any, so that new ones have their place at once. */
export class P2PChatHistoryMsgList extends PagingController<ImMessage> {
  constructor(readonly targetUID: string) {
    super()
  }

  override build(): Pages<ImMessage> {
    this.onDispose(
      im.on('message', (message) => {
        if (message.userID !== this.targetUID || this.#comesWithPage(message)) return
        this.add(message)
        if (!message.isSelf) this.markC2CMessageAsRead()
      }),
    )
    this.onDispose(im.on('messageChanged', (message) => this.change(message)))
    this.onDispose(im.on('peerRead', (userID) => userID === this.targetUID && this.#markPeerRead()))
    this.onDispose(im.on('historyOutdated', (userID) => userID === this.targetUID && this.#loadAnew()))
    return { items: [], next: 1 }
  }

  idOf({ msgID }: ImMessage): string {
    return msgID
  }
  protected async load(page: number, before?: ImMessage): Promise<readonly ImMessage[]> {
    if (page > 1) return im.history(this.targetUID, this.pageSize, before?.msgID)
    this.markC2CMessageAsRead()
    const list = await im.history(this.targetUID, this.pageSize)
    // After a broken link, what was missed comes one by one as well, beginning with the oldest.
    const known = new Set(list.map(this.idOf))
    this.items = this.items.filter((message) => !known.has(message.msgID) && !isBefore(message, list))
    return list
  }

  markC2CMessageAsRead(): void {
    im.markRead(this.targetUID).catch((error) => Logger.network('im_error', `markRead ${this.targetUID}`, error))
  }

  /** Puts a message first, or in the place of its former self. */
  protected add(message: ImMessage): void {
    if (!this.change(message)) this.items = [message, ...this.items]
  }

  /** Puts a message in the place of its former self, if that is there. */
  protected change(message: ImMessage): boolean {
    const place = this.items.findIndex(({ msgID }) => msgID === message.msgID)
    const before = this.items[place]
    if (!before) return false
    // What has got there, or was read, stays so when an older report comes late.
    const status = before.status === 'sent' ? before.status : message.status
    const isPeerRead = before.isPeerRead || message.isPeerRead
    // A picture isn't loaded again from elsewhere, unless moderation has put another in its place.
    const { element } = message.element.type === 'image' && !isViolation(message) ? before : message
    this.items = this.items.with(place, { ...message, status, isPeerRead, element })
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
