import type { ImEventHandler } from './im'
import { byPlace, type ImConversation, type ImMessage, type ImSdk } from './im_sdk'
import type { ImStore } from './im_store'
import { Outbox } from './outbox'
import { QueryRouter } from './query_router'
import { isMine, myStore, optional, storeOf } from './user_stores'

/** Throws if a list from the store is empty, so that the service is asked instead. The store may just lack the data. */
function notEmpty<T>(all: readonly T[]): readonly T[] {
  if (!all.length) throw new Error('nothing is stored')
  return all
}
const inOrder = (all: readonly ImConversation[]) => all.toSorted(byPlace).slice(0, 100)
const change = (work: (store: ImStore) => Promise<unknown>) => void optional(myStore().then(work))

interface StoreMethods extends Pick<Outbox, 'discard' | 'postpone'> {
  /**
   * Returns the newest messages of a chat from this phone, to show them until the service responds. Returns none if
   * some of them may be missing.
   */
  recall(userID: string, count: number): Promise<readonly ImMessage[]>
  /** Deletes all chats of the account `userID` from this phone. */
  forget(userID: string): Promise<void>
}

/**
 * Adds the phone's store to a chat service, which forgets messages after some days. All that the service sends is
 * stored. Histories come from the service and go on with stored messages; while it can't be reached, they come from the
 * store alone.
 */
export function withStore<S extends ImSdk>(sdk: S, tell: ImEventHandler): S & StoreMethods {
  const source = new QueryRouter(sdk, tell)
  const outbox = new Outbox(sdk, tell)
  sdk.on('message', (message) => change((store) => store.put(message)))
  sdk.on('messageChanged', (message) => change((store) => store.put(message)))
  sdk.on('messageRevoked', ({ msgID }) => change((store) => store.delete(msgID)))
  sdk.on('conversations', (changed) => {
    change((store) => store.putConversations(changed))
    for (const { userID } of changed) change((store) => outbox.emitUnsent(store, userID))
  })

  return {
    ...sdk,
    async logout() {
      source.signOut()
      await sdk.logout()
    },

    async conversations() {
      async function ofService(store: ImStore) {
        const current = await sdk.conversations()
        const known = new Set(current.map(({ userID }) => userID))
        const old = ((await optional(store.conversations())) ?? []).filter(({ userID }) => !known.has(userID))
        const latest = inOrder([...current, ...old.map((conversation) => ({ ...conversation, unreadCount: 0 }))])
        void optional(store.putConversations(latest, true).then(() => outbox.emitUnsent(store)))
        return latest
      }
      return source.query(undefined, ofService, async (store) => {
        const latest = inOrder(notEmpty(await store.conversations()))
        void optional(outbox.emitUnsent(store))
        return latest
      })
    },
    async deleteConversation(userID) {
      const store = await myStore()
      await sdk.deleteConversation(userID)
      void optional(store.deleteConversation(userID)) // started at once, so that it can't delete a new message
    },
    totalUnread: () =>
      source.query(undefined, sdk.totalUnread, async (store) =>
        notEmpty(await store.conversations()).reduce(
          (sum, { isMuted, unreadCount }) => sum + (isMuted ? 0 : unreadCount),
          0,
        ),
      ),

    async history(userID, count, before) {
      const stored = async (store: ImStore) => (await store.history(userID, count, before)).map(outbox.withStatus)
      async function ofService(store: ImStore) {
        const page = await sdk.history(userID, count, before)
        try {
          await store.putHistory(page, before, page.length < count)
          const shown = await stored(store)
          if (!before) void optional(outbox.findLost(store, shown, page, count))
          return shown
        } catch {
          return page
        }
      }
      return source.query(userID, ofService, async (store) => notEmpty(await stored(store)))
    },
    async recall(userID, count) {
      const store = await myStore()
      const page = await store.wholePage(userID, count)
      return (await isMine(store)) ? page.map(outbox.withStatus) : []
    },

    create: (userID, content) => outbox.create(userID, content),
    send: (message, push) => outbox.send(message, push),
    discard: (message) => outbox.discard(message),
    postpone: (message) => outbox.postpone(message),

    async forget(userID) {
      // The official package leaves the last message of each chat in `localStorage`.
      const left = new RegExp(`^TIM_\\d+_${userID}_`)
      for (const key of Object.keys(localStorage)) if (left.test(key)) localStorage.removeItem(key)
      await storeOf(userID).clear()
    },
  }
}
