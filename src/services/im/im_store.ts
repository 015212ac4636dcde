import type { DBSchema, IDBPDatabase, IDBPObjectStore } from 'idb'
import { database, type Upgrade } from '#/platform/database'
import { byAge, type ImConversation, type ImMessage, latestOf } from './im_sdk'
import { fileAt, localAddress } from './local_picture'

/** The file of an unsent picture. Stored as a buffer, since a private window of Safari can't store a `Blob`. */
interface StoredPicture {
  readonly content: ArrayBuffer
  readonly type: string
}

interface Schema extends DBSchema {
  conversations: { key: string; value: ImConversation }
  messages: {
    key: string
    /**
     * `isFirst` is true if the service has no older messages of the chat. `picture` is the file, until it has been
     * sent.
     */
    value: ImMessage & { isFirst?: boolean; picture?: StoredPicture }
    indexes: { ofChat: [userID: string, timestamp: number, sequence: number]; time: number; status: string }
  }
}

/**
 * Creates the tables, and deletes all data of an older version, except for version 2, which lacked only an index.
 * Increase the version number in the constructor when messages or conversations get a new required field, since stored
 * ones aren't checked when they are read.
 */
const create: Upgrade<Schema> = (database, oldVersion, _, transaction) => {
  if (oldVersion !== 2) {
    for (const name of database.objectStoreNames) database.deleteObjectStore(name)
    database.createObjectStore('conversations', { keyPath: 'userID' })
    const messages = database.createObjectStore('messages', { keyPath: 'msgID' })
    messages.createIndex('ofChat', ['userID', 'timestamp', 'sequence'])
    messages.createIndex('time', 'timestamp')
  }
  transaction.objectStore('messages').createIndex('status', 'status')
}

async function trim(database: IDBPDatabase<Schema>, mostMessages: number): Promise<void> {
  const { store, done } = database.transaction('messages', 'readwrite')
  let surplus = (await store.count()) - mostMessages
  for (let oldest = await store.index('time').openCursor(); oldest && surplus-- > 0; oldest = await oldest.continue())
    void oldest.delete()
  await done
}

type Messages = IDBPObjectStore<Schema, ['messages'], 'messages', 'readwrite'>

/** Returns the key range of a chat's messages, or of those before the message `end`. */
const ofChat = (userID: string, end?: ImMessage) =>
  IDBKeyRange.bound([userID], [userID, ...(end ? [end.timestamp, end.sequence] : [Infinity])], true, true)

async function merge(store: Messages, message: Schema['messages']['value']) {
  const known = await store.get(message.msgID)
  await store.put({ isFirst: !!known?.isFirst, ...latestOf(known, message) })
}

/** Stores a user's conversations and messages on this phone. */
export class ImStore {
  readonly #database: () => Promise<IDBPDatabase<Schema>>
  /** Object URLs of unsent pictures, by message id. */
  readonly #pictures = new Map<string, string>()

  constructor(userID: string, mostMessages = 50_000) {
    this.#database = database(`vomo_im_${userID}`, 3, create, (database) => trim(database, mostMessages))
  }

  /**
   * Returns stored messages, newest first. May return more than `count`: a page goes on until it ends with a sent
   * message, since the service can't continue from an unsent one.
   */
  async history(userID: string, count: number, before?: string): Promise<ImMessage[]> {
    const { store } = (await this.#database()).transaction('messages')
    const last = before ? await store.get(before) : undefined
    if (before && !last) return []
    const page: ImMessage[] = []
    for await (const { value } of store.index('ofChat').iterate(ofChat(userID, last), 'prev')) {
      page.push(this.#read(value))
      if (page.length >= count && value.status === 'sent') break
    }
    return page
  }

  /**
   * Returns the newest message of each chat, or of one chat, if it hasn't been sent. That includes messages in flight,
   * since they are stored as failed.
   */
  async unsent(userID?: string): Promise<ImMessage[]> {
    const { store } = (await this.#database()).transaction('messages')
    const chats = async () => (await store.index('status').getAll('failed')).map((message) => message.userID)
    const unsent: ImMessage[] = []
    for (const chat of userID ? [userID] : new Set(await chats())) {
      const last = await store.index('ofChat').openCursor(ofChat(chat), 'prev')
      if (last?.value.status === 'failed') unsent.push(this.#read(last.value))
    }
    return unsent
  }

  /**
   * Returns the newest messages of a chat. Returns none if fewer than `count` are stored and the service may have more.
   */
  async wholePage(userID: string, count: number): Promise<ImMessage[]> {
    const page = await this.history(userID, count)
    if (!page.length || page.length >= count) return page
    return (await (await this.#database()).get('messages', page.at(-1)!.msgID))?.isFirst ? page : []
  }

  #read({ isFirst: _, picture, ...message }: Schema['messages']['value']): ImMessage {
    const { msgID, element } = message
    if (!picture || element.type !== 'image') return message
    const file = new Blob([picture.content], { type: picture.type })
    const original = this.#pictures.get(msgID) ?? URL.createObjectURL(file)
    this.#pictures.set(msgID, original)
    return { ...message, element: { ...element, thumbnail: original, original } }
  }

  /**
   * Stores a page of the service's history: the messages before the one with the id `before`, or the newest ones.
   * Deletes stored messages that the page lacks, since they were deleted on another device. Unsent ones stay. `isLast`
   * means that the service has no older messages.
   */
  async putHistory(page: readonly ImMessage[], before: string | undefined, isLast: boolean): Promise<void> {
    const { store, done } = (await this.#database()).transaction('messages', 'readwrite')
    const newest = (before && (await store.get(before))) || page[0]
    const oldest = page.at(-1)
    const listed = new Set(page.map(({ msgID }) => msgID))
    if (newest && oldest)
      for await (const cursor of store.index('ofChat').iterate(ofChat(newest.userID, newest), 'prev')) {
        if (byAge(cursor.value, oldest) >= 0) break
        if (cursor.value.status === 'sent' && !listed.has(cursor.value.msgID)) void cursor.delete()
      }
    for (const message of page) await merge(store, { ...message, isFirst: isLast && message === oldest })
    await done
  }

  /** Stores a new message, or the new state of a known one. */
  async put(message: ImMessage): Promise<void> {
    const local = localAddress(message)
    const file = local && (await fileAt(local))
    const picture = file && { picture: { content: await file.arrayBuffer(), type: file.type } }
    const { store, done } = (await this.#database()).transaction('messages', 'readwrite')
    await merge(store, { ...message, ...picture })
    await done
  }

  async delete(msgID: string): Promise<void> {
    await (await this.#database()).delete('messages', msgID)
  }

  async conversations(): Promise<ImConversation[]> {
    return (await this.#database()).getAll('conversations')
  }

  async putConversations(conversations: readonly ImConversation[], areAll = false): Promise<void> {
    const { store, done } = (await this.#database()).transaction('conversations', 'readwrite')
    if (areAll) void store.clear()
    for (const conversation of conversations) void store.put(conversation)
    await done
  }

  async clear(): Promise<void> {
    const change = (await this.#database()).transaction(['conversations', 'messages'], 'readwrite')
    for (const name of change.objectStoreNames) void change.objectStore(name).clear()
    await change.done
  }

  /** Deletes a conversation and all of its messages from this phone. */
  async deleteConversation(userID: string): Promise<void> {
    const change = (await this.#database()).transaction(['conversations', 'messages'], 'readwrite')
    void change.objectStore('conversations').delete(userID)
    const messages = change.objectStore('messages')
    for (const key of await messages.index('ofChat').getAllKeys(ofChat(userID))) void messages.delete(key)
    await change.done
  }
}
