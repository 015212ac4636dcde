import { type DBSchema, type IDBPDatabase, type IDBPObjectStore, openDB } from 'idb'
import { serverNow } from '../../utils/server_clock'
import { lasting } from '../../utils/sharing'
import type { ImConversation, ImMessage } from './im_sdk'
import { fileAt } from './local_picture'

interface Schema extends DBSchema {
  conversations: { key: string; value: ImConversation }
  messages: {
    key: string
    /** `place` is the time in milliseconds, made different for the messages of one second. Nothing precedes the first. */
    value: ImMessage & { place: number; isFirst?: boolean | undefined; picture?: Blob }
    indexes: { ofChat: [userID: string, place: number]; place: number }
  }
}

async function openDatabase(userID: string, mostMessages: number): Promise<IDBPDatabase<Schema>> {
  const database = await openDB<Schema>(`vomo_im_${userID}`, 1, {
    upgrade(database) {
      database.createObjectStore('conversations', { keyPath: 'userID' })
      const messages = database.createObjectStore('messages', { keyPath: 'msgID' })
      messages.createIndex('ofChat', ['userID', 'place'])
      messages.createIndex('place', 'place')
    },
  })
  const { store, done } = database.transaction('messages', 'readwrite')
  let surplus = (await store.count()) - mostMessages
  for (let oldest = await store.index('place').openCursor(); oldest && surplus-- > 0; oldest = await oldest.continue())
    void oldest.delete()
  await done
  return database
}

type Messages = IDBPObjectStore<Schema, ['messages'], 'messages', 'readwrite'>
const ofChat = (userID: string, end = Infinity, start = 0) =>
  IDBKeyRange.bound([userID, start], [userID, end], false, true)

/** After all others of its second. What has yet to be sent, by the phone's clock, comes after all others. */
async function nextPlace(store: Messages, { userID, timestamp, status }: ImMessage) {
  const isSent = status === 'sent'
  const first = isSent ? timestamp * 1000 : serverNow()
  const range = isSent ? ofChat(userID, first + 1000, first) : ofChat(userID)
  const last = await store.index('ofChat').openCursor(range, 'prev')
  return Math.max(first, (last?.value.place ?? 0) + 1)
}

/** The conversations and messages that a user has seen on this phone. */
export class ImStore {
  readonly #database: () => Promise<IDBPDatabase<Schema>>
  /** Addresses of pictures that have yet to be sent. */
  readonly #pictures = new Map<string, string>()

  constructor(userID: string, mostMessages = 50_000) {
    this.#database = lasting(() => openDatabase(userID, mostMessages))
  }

  /** Newest first. The last one has been sent, if there are more. */
  async history(userID: string, count: number, before?: string): Promise<ImMessage[]> {
    const { store } = (await this.#database()).transaction('messages')
    const start = before === undefined ? Infinity : ((await store.get(before))?.place ?? 0)
    const page: ImMessage[] = []
    for await (const { value } of store.index('ofChat').iterate(ofChat(userID, start), 'prev')) {
      const { place: _, isFirst: __, picture, ...message } = value
      const { element } = message
      if (picture && element.type === 'image') {
        const original = this.#addressOf(message.msgID, picture)
        page.push({ ...message, element: { ...element, thumbnail: original, original } })
      } else page.push(message)
      if (page.length >= count && message.status === 'sent') break
    }
    return page
  }

  /** The newest messages, unless the phone lacks some of them because the chat was never opened here. */
  async wholePage(userID: string, count: number): Promise<ImMessage[]> {
    const page = await this.history(userID, count)
    if (!page.length || page.length >= count) return page
    return (await (await this.#database()).get('messages', page.at(-1)!.msgID))?.isFirst ? page : []
  }

  #addressOf(msgID: string, picture: Blob): string {
    const address = this.#pictures.get(msgID) ?? URL.createObjectURL(picture)
    this.#pictures.set(msgID, address)
    return address
  }

  /** Keeps a page of the service's history: newest first, and right after `before`. */
  async putHistory(messages: readonly ImMessage[], before: string | undefined, isLast: boolean): Promise<void> {
    const { store, done } = (await this.#database()).transaction('messages', 'readwrite')
    const last = before === undefined ? undefined : await store.get(before)
    const places = new Map(last && [[last.msgID, last.place]])
    let next = last?.place ?? Infinity
    for (const message of messages) {
      const known = await store.get(message.msgID)
      const isInPlace = known?.status === 'sent' && known.place < next
      next = isInPlace ? known.place : Math.min(message.timestamp * 1000 + 999, next - 1)
      places.set(message.msgID, next)
      void store.put({ ...message, place: next, isFirst: isLast && message === messages.at(-1) })
    }
    // What else was sent and stands between them is older or newer by less than a second, or was deleted elsewhere.
    const [newest, oldest] = [last ?? messages[0], messages.at(-1)]
    const [start, end] = [next, places.values().next().value ?? next]
    if (newest && oldest && start < end)
      for await (const cursor of store.index('ofChat').iterate(ofChat(newest.userID, end, start), 'prev')) {
        const { status, msgID, timestamp, place } = cursor.value
        if (status !== 'sent' || places.has(msgID)) continue
        if (timestamp === oldest.timestamp) void cursor.update({ ...cursor.value, place: --next })
        else if (timestamp !== newest.timestamp) void cursor.delete()
        else void cursor.update({ ...cursor.value, place: end + (place - start) / (end - start) })
      }
    await done
  }

  /** Keeps a new message, or what has become of one. */
  async put(message: ImMessage): Promise<void> {
    const { element } = message
    const local = element.type === 'image' && element.original?.startsWith('blob:') && element.original
    const picture = local && { picture: await fileAt(local) }
    const { store, done } = (await this.#database()).transaction('messages', 'readwrite')
    const known = await store.get(message.msgID)
    const isNew = !known || (known.status !== 'sent' && message.status === 'sent')
    const place = isNew ? await nextPlace(store, message) : known.place
    const isPeerRead = message.isPeerRead || !!known?.isPeerRead // an older report may come late
    void store.put({ ...message, isPeerRead, place, isFirst: known?.isFirst, ...picture })
    await done
  }

  async delete(msgID: string): Promise<void> {
    await (await this.#database()).delete('messages', msgID)
  }

  /** The other one of the chat has read what was written to them. */
  async putRead(userID: string): Promise<void> {
    const { store, done } = (await this.#database()).transaction('messages', 'readwrite')
    for await (const cursor of store.index('ofChat').iterate(ofChat(userID), 'prev')) {
      if (!cursor.value.isSelf || cursor.value.status !== 'sent') continue
      if (cursor.value.isPeerRead) break
      void cursor.update({ ...cursor.value, isPeerRead: true })
    }
    await done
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

  /** With all of its messages. */
  async deleteConversation(userID: string): Promise<void> {
    const change = (await this.#database()).transaction(['conversations', 'messages'], 'readwrite')
    void change.objectStore('conversations').delete(userID)
    const messages = change.objectStore('messages')
    for (const key of await messages.index('ofChat').getAllKeys(ofChat(userID))) void messages.delete(key)
    await change.done
  }
}
