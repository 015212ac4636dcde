import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { serverNow } from '#/utils/server_clock'
import type { TellImNews } from './im'
import { byPlace, FORBIDDEN, type ImConversation, ImError, type ImMessage, type ImNews, type ImSdk } from './im_sdk'
import { ImStore } from './im_store'

const stores = new Map<string, ImStore>()
function storeOf(userID: string): ImStore {
  const store = stores.get(userID) ?? new ImStore(userID)
  stores.set(userID, store)
  return store
}
async function myStore(): Promise<ImStore> {
  const uid = await authenticationUIDProvider().future
  if (!uid) throw new ImError(0, 'signed out')
  return storeOf(`${uid}`)
}
const isMine = async (store: ImStore) => store === (await tryTo(myStore()))
/** Where nothing can be stored, the service alone remembers. */
const tryTo = <T>(work: Promise<T>) => work.catch(() => undefined)
/** How far back lost messages are looked for. */
const MOST_PAGES = 10
const keep = (change: (store: ImStore) => Promise<unknown>) => void tryTo(myStore().then(change))
/** An empty store is no answer: the service may know more. */
function some<T>(all: readonly T[]): readonly T[] {
  if (!all.length) throw new Error('nothing is stored')
  return all
}
const inOrder = (all: readonly ImConversation[]) => all.toSorted(byPlace).slice(0, 100)

interface OwnCopy {
  /** The first page of a history as the phone knows it, to be shown until the service has answered. */
  recall(userID: string, count: number): Promise<readonly ImMessage[]>
  /** Forgets a message that won't be sent. */
  discard(message: ImMessage): Promise<void>
  /** Leaves a message as failed, so that it can be sent again. */
  postpone(message: ImMessage): Promise<void>
  /** Drops all that the phone has kept of a user's messages. */
  forget(userID: string): Promise<void>
}

/**
 * Keeps on the phone what passes, for the service forgets it after some days. The service is asked first, and the phone
 * goes on where that ends. While it can't be asked, the phone answers at once.
 */
export function withStore<S extends ImSdk>(sdk: S, tell: TellImNews): S & OwnCopy {
  const state = { isSignedIn: false, isConnected: true }
  /** Chats of which the phone alone has told, or none for the conversations. */
  const outdated = new Set<string | undefined>()
  const sending = new Set<string>()
  let latest: Pick<ImMessage, 'timestamp' | 'sequence'> = { timestamp: 0, sequence: 0 }

  const canAsk = () => state.isSignedIn && state.isConnected
  function become(change: Partial<typeof state>) {
    Object.assign(state, change)
    if (!canAsk()) return
    const chats = outdated.has(undefined) ? [undefined] : [...outdated]
    outdated.clear()
    for (const userID of chats) tell('outdated', userID)
  }
  sdk.on('connected', () => become({ isConnected: true }))
  sdk.on('connecting', () => become({ isConnected: false }))
  sdk.on('connectFailed', () => become({ isConnected: false }))
  sdk.on('signedIn', () => {
    outdated.add(undefined)
    become({ isSignedIn: true, isConnected: true })
  })
  sdk.on('userSigExpired', () => become({ isSignedIn: false }))
  sdk.on('message', (message) => (latest = message))
  sdk.on('message', (message) => keep((store) => store.put(message)))
  sdk.on('messageChanged', (message) => keep((store) => store.put(message)))
  sdk.on('messageRevoked', ({ msgID }) => keep((store) => store.delete(msgID)))
  sdk.on('conversations', (changed) => {
    keep((store) => store.putConversations(changed))
    for (const { userID } of changed) keep((store) => tellUnsent(store, userID))
  })

  /** Tells what comes of a user's own store, unless that user has left. */
  async function tellOf(store: ImStore, ...news: ImNews) {
    if (await isMine(store)) tell(...news)
  }
  /** The service doesn't know of a last message that hasn't got there, be it in one chat or in any. */
  async function tellUnsent(store: ImStore, userID?: string) {
    for (const last of await store.unsent(userID)) if (!sending.has(last.msgID)) await tellOf(store, 'unsent', last)
  }

  /** What is written, or fails, is the last one then, whatever the phone's clock says. */
  function atEnd(message: ImMessage): ImMessage {
    const timestamp = Math.max(Math.floor(serverNow() / 1000), latest.timestamp)
    return { ...message, timestamp, sequence: latest.sequence + 1 }
  }

  /** Failed messages that were looked for in the history. */
  const soughtFor = new Set<string>()
  /**
   * One that failed may only have lost its answer. Then it stands where it was written, maybe beyond the first page, and
   * must not be sent again.
   */
  async function findLost(store: ImStore, shown: readonly ImMessage[], first: readonly ImMessage[], count: number) {
    const isLost = ({ msgID, status }: ImMessage) => status === 'failed' && !soughtFor.has(msgID)
    const lost = new Map(shown.filter(isLost).map((message) => [message.msgID, message]))
    const since = Math.min(...[...lost.values()].map(({ writtenAt, timestamp }) => writtenAt ?? timestamp))
    let hasFound = false
    for (let page = first, pages = 1; page.length >= count && pages < MOST_PAGES; pages++) {
      const { msgID, userID, timestamp } = page.at(-1)!
      if (timestamp < since) break
      page = await sdk.history(userID, count, msgID)
      await store.putHistory(page, msgID, page.length < count)
      for (const message of page.filter(({ msgID }) => lost.has(msgID))) {
        hasFound = true
        await tellOf(store, 'messageChanged', message)
      }
    }
    for (const id of lost.keys()) soughtFor.add(id)
    if (hasFound) await tellOf(store, 'outdated', undefined) // the conversation has another last message
  }

  /** A message is stored as failed until it has gone. */
  const asItIs = (message: ImMessage): ImMessage =>
    message.status === 'failed' && sending.has(message.msgID) ? { ...message, status: 'sending' } : message

  type Answer<T> = (store: ImStore) => Promise<T>
  async function ask<T>(chat: string | undefined, service: Answer<T>, phone: Answer<T>): Promise<T> {
    const store = await myStore()
    async function askService() {
      if (!(await isMine(store))) throw new ImError(0, 'signed out') // the next user's service would answer
      return service(store)
    }
    function askPhone() {
      outdated.add(chat)
      if (canAsk()) setTimeout(become, 5000, {})
      return phone(store)
    }
    if (!canAsk()) return askPhone().catch(askService)
    return askService().catch((error) =>
      askPhone().catch(() => {
        throw error
      }),
    )
  }

  return {
    ...sdk,
    async logout() {
      become({ isSignedIn: false })
      outdated.clear()
      await sdk.logout()
    },

    async conversations() {
      async function all(store: ImStore) {
        const current = await sdk.conversations()
        const known = new Set(current.map(({ userID }) => userID))
        const old = ((await tryTo(store.conversations())) ?? []).filter(({ userID }) => !known.has(userID))
        const latest = inOrder([...current, ...old.map((conversation) => ({ ...conversation, unreadCount: 0 }))])
        void tryTo(store.putConversations(latest, true).then(() => tellUnsent(store)))
        return latest
      }
      return ask(undefined, all, async (store) => {
        const latest = inOrder(some(await store.conversations()))
        void tryTo(tellUnsent(store))
        return latest
      })
    },
    async deleteConversation(userID) {
      const store = await myStore()
      await sdk.deleteConversation(userID)
      void tryTo(store.deleteConversation(userID)) // at once, for a new message may follow
    },
    async totalUnread() {
      return ask(undefined, sdk.totalUnread, async (store) =>
        some(await store.conversations()).reduce(
          (sum, { isMuted, unreadCount }) => sum + (isMuted ? 0 : unreadCount),
          0,
        ),
      )
    },

    async history(userID, count, before) {
      const stored = async (store: ImStore) => (await store.history(userID, count, before)).map(asItIs)
      async function all(store: ImStore) {
        const page = await sdk.history(userID, count, before)
        try {
          await store.putHistory(page, before, page.length < count)
          const shown = await stored(store)
          if (!before) void tryTo(findLost(store, shown, page, count))
          return shown
        } catch {
          return page
        }
      }
      return ask(userID, all, async (store) => some(await stored(store)))
    },
    async recall(userID, count) {
      const store = await myStore()
      const page = await store.wholePage(userID, count)
      return (await isMine(store)) ? page.map(asItIs) : []
    },

    /** Whatever ends the application before it has gone, the user finds a message that can be sent again. */
    create(userID, element) {
      const message = (latest = atEnd(sdk.create(userID, element)))
      sending.add(message.msgID)
      void tryTo(storeOf(message.sender).put({ ...message, status: 'failed', writtenAt: message.timestamp }))
      return message
    },
    async discard({ msgID, sender }: ImMessage) {
      await tryTo(storeOf(sender).delete(msgID))
      sending.delete(msgID)
    },
    async postpone(message) {
      const store = storeOf(message.sender)
      sending.delete(message.msgID)
      await tellOf(store, 'messageChanged', { ...message, status: 'failed' })
      await tryTo(tellUnsent(store, message.userID))
    },
    async forget(userID) {
      // The official package leaves the last message of each chat there.
      const left = new RegExp(`^TIM_\\d+_${userID}_`)
      for (const key of Object.keys(localStorage)) if (left.test(key)) localStorage.removeItem(key)
      await storeOf(userID).clear()
    },
    async send(message, push) {
      const store = storeOf(message.sender)
      const failed = { ...message, status: 'failed' as const }
      sending.add(message.msgID)
      soughtFor.delete(message.msgID)
      try {
        const answer = (await isMine(store)) ? await sdk.send(message, push) : failed
        const { writtenAt = message.timestamp } = message
        const sent = (latest = answer.status === 'failed' ? { ...atEnd(answer), writtenAt } : answer)
        await tryTo(store.put(sent))
        sending.delete(message.msgID)
        await tellOf(store, 'messageChanged', sent) // for a chat that was opened again meanwhile
        if (sent.status === 'failed') await tryTo(tellUnsent(store, message.userID))
        return sent
      } catch (error) {
        if ((error as ImError).code === FORBIDDEN) throw error
        return failed // the user has signed out
      } finally {
        sending.delete(message.msgID)
      }
    },
  }
}
