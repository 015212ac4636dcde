import { serverNow } from '#/utils/server_clock'
import type { ImEventHandler } from './im'
import { FORBIDDEN, type ImError, type ImEvent, type ImMessage, type ImSdk, type OfflinePush } from './im_sdk'
import type { ImStore } from './im_store'
import { isMine, optional, storeOf } from './user_stores'

/** The highest number of history pages that `findLost` searches. */
const MOST_PAGES = 10

/**
 * The messages that the user writes. Each is stored as failed until it has been sent, so that the user can send it
 * again if the application ends before that.
 */
export class Outbox {
  /** Ids of messages in flight, and of new ones that are about to be sent. */
  readonly #sending = new Set<string>()
  /** Ids of failed messages that `findLost` has already searched for. */
  readonly #searchedFor = new Set<string>()
  /** Time and sequence number of the newest message. */
  #newest: Pick<ImMessage, 'timestamp' | 'sequence'> = { timestamp: 0, sequence: 0 }

  constructor(
    private readonly sdk: ImSdk,
    private readonly tell: ImEventHandler,
  ) {
    sdk.on('message', (message) => (this.#newest = message))
  }

  create(...[userID, content]: Parameters<ImSdk['create']>): ImMessage {
    const message = this.#atEnd(this.sdk.create(userID, content))
    this.#newest = message
    this.#sending.add(message.msgID)
    void optional(storeOf(message.sender).put({ ...message, status: 'failed', writtenAt: message.timestamp }))
    return message
  }

  async send(message: ImMessage, push: OfflinePush): Promise<ImMessage> {
    const { msgID, sender, userID, writtenAt = message.timestamp } = message
    const store = storeOf(sender)
    const failed = { ...message, status: 'failed' as const }
    this.#sending.add(msgID)
    this.#searchedFor.delete(msgID)
    try {
      const answer = (await isMine(store)) ? await this.sdk.send(message, push) : failed
      const sent = answer.status === 'failed' ? { ...this.#atEnd(answer), writtenAt } : answer
      this.#newest = sent
      await optional(store.put(sent))
      this.#sending.delete(msgID)
      await this.#emitFor(store, 'messageChanged', sent) // for a chat that was opened again meanwhile
      if (sent.status === 'failed') await optional(this.emitUnsent(store, userID))
      return sent
    } catch (error) {
      if ((error as ImError).code === FORBIDDEN) throw error
      return failed // the user has signed out
    } finally {
      this.#sending.delete(msgID)
    }
  }

  /** Deletes a message from this phone because it won't be sent. */
  async discard({ msgID, sender }: ImMessage): Promise<void> {
    await optional(storeOf(sender).delete(msgID))
    this.#sending.delete(msgID)
  }

  /** Marks a message as failed without sending it, so that the user can send it again. */
  async postpone(message: ImMessage): Promise<void> {
    const store = storeOf(message.sender)
    this.#sending.delete(message.msgID)
    await this.#emitFor(store, 'messageChanged', { ...message, status: 'failed' })
    await optional(this.emitUnsent(store, message.userID))
  }

  /** Returns a stored message with its current status: messages in flight are stored as failed. */
  withStatus = (message: ImMessage): ImMessage =>
    message.status === 'failed' && this.#sending.has(message.msgID) ? { ...message, status: 'sending' } : message

  /**
   * Emits `unsent` for a chat, or for each chat, if its newest message couldn't be sent. The service doesn't know of
   * it.
   */
  async emitUnsent(store: ImStore, userID?: string): Promise<void> {
    for (const last of await store.unsent(userID))
      if (!this.#sending.has(last.msgID)) await this.#emitFor(store, 'unsent', last)
  }

  /**
   * Searches the service's history for messages that are shown as failed although the service has got them, because its
   * response was lost. They are then shown as sent, so that the user doesn't send them again.
   */
  async findLost(store: ImStore, shown: readonly ImMessage[], first: readonly ImMessage[], count: number) {
    const isLost = ({ msgID, status }: ImMessage) => status === 'failed' && !this.#searchedFor.has(msgID)
    const lost = new Map(shown.filter(isLost).map((message) => [message.msgID, message]))
    const since = Math.min(...[...lost.values()].map(({ writtenAt, timestamp }) => writtenAt ?? timestamp))
    let hasFound = false
    for (let page = first, pages = 1; page.length >= count && pages < MOST_PAGES; pages++) {
      const { msgID, userID, timestamp } = page.at(-1)!
      if (timestamp < since) break
      page = await this.sdk.history(userID, count, msgID)
      await store.putHistory(page, msgID, page.length < count)
      for (const message of page.filter(({ msgID }) => lost.has(msgID))) {
        hasFound = true
        await this.#emitFor(store, 'messageChanged', message)
      }
    }
    for (const id of lost.keys()) this.#searchedFor.add(id)
    if (hasFound) await this.#emitFor(store, 'outdated', undefined) // the conversation has another last message
  }

  /** Returns the message with a time that puts it after all others, even if the phone's clock is wrong. */
  #atEnd(message: ImMessage): ImMessage {
    const timestamp = Math.max(Math.floor(serverNow() / 1000), this.#newest.timestamp)
    return { ...message, timestamp, sequence: this.#newest.sequence + 1 }
  }

  /** Emits an event about a user's messages, unless that user has signed out. */
  async #emitFor(store: ImStore, ...news: ImEvent) {
    if (await isMine(store)) this.tell(...news)
  }
}
