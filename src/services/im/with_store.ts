import { authenticationUIDProvider } from '../state_manager/authentication_state'
import type { TellImNews } from './im'
import { byPlace, FORBIDDEN, type ImConversation, ImError, type ImMessage, type ImSdk } from './im_sdk'
import { ImStore } from './im_store'

const stores = new Map<number, ImStore>()
async function myStore(): Promise<ImStore> {
  const uid = await authenticationUIDProvider().future
  const store = stores.get(uid) ?? new ImStore(`${uid}`)
  stores.set(uid, store)
  return store
}
/** Where nothing can be stored, the service alone remembers. */
const tryTo = <T>(work: Promise<T>) => work.catch(() => undefined)
const keep = (change: (store: ImStore) => Promise<unknown>) => void tryTo(myStore().then(change))
/** An empty store is no answer: the service may know more. */
function some<T>(all: readonly T[]): readonly T[] {
  if (!all.length) throw new Error('nothing is stored')
  return all
}
const inOrder = (all: readonly ImConversation[]) => all.toSorted(byPlace).slice(0, 100)

/**
 * Keeps on the phone what passes, for the service forgets it after some days. The service is asked first, and the phone
 * goes on where that ends. While it can't be asked, the phone answers at once.
 */
export function withStore<S extends ImSdk>(sdk: S, tell: TellImNews): S {
  const state = { isSignedIn: false, isConnected: true }
  /** Chats of which the phone alone has told. */
  const outdated = new Set<string>()
  /** With whom the service knows no conversation any more. */
  let forgotten = new Set<string>()
  const sending = new Set<string>()

  const canAsk = () => state.isSignedIn && state.isConnected
  function become(change: Partial<typeof state>) {
    Object.assign(state, change)
    if (!canAsk()) return
    const chats = [...outdated]
    outdated.clear()
    for (const userID of chats) tell('historyOutdated', userID)
  }
  sdk.on('connected', () => become({ isConnected: true }))
  sdk.on('connecting', () => become({ isConnected: false }))
  sdk.on('connectFailed', () => become({ isConnected: false }))
  sdk.on('userSigExpired', () => become({ isSignedIn: false }))
  sdk.on('message', (message) => keep((store) => store.put(message)))
  sdk.on('messageChanged', (message) => keep((store) => store.put(message)))
  sdk.on('peerRead', (userID) => keep((store) => store.putRead(userID)))
  sdk.on('conversations', (changed) => {
    for (const { userID, lastMessage } of changed) if (lastMessage?.status === 'sent') forgotten.delete(userID)
    keep((store) => store.putConversations(changed))
    keep((store) => tellUnsent(store, changed))
  })

  /** The service doesn't know of a last message that hasn't got there. */
  async function tellUnsent(store: ImStore, conversations: readonly ImConversation[]) {
    for (const conversation of conversations) {
      const [lastMessage] = await store.history(conversation.userID, 1)
      const isUnsent = lastMessage?.status === 'failed' && !sending.has(lastMessage.msgID)
      if (isUnsent && lastMessage.msgID !== conversation.lastMessage?.msgID)
        tell('conversations', [{ ...conversation, lastMessage }])
    }
  }

  async function ask<T>(service: () => Promise<T>, phone: () => Promise<T>): Promise<T> {
    if (!canAsk()) return phone().catch(service)
    return service().catch((error) =>
      phone().catch(() => {
        throw error
      }),
    )
  }

  return {
    ...sdk,
    async login(userID, userSig) {
      await sdk.login(userID, userSig)
      become({ isSignedIn: true })
    },
    async logout() {
      become({ isSignedIn: false })
      outdated.clear()
      await sdk.logout()
    },

    async conversations() {
      const store = await myStore()
      async function all() {
        const current = await sdk.conversations()
        const known = new Set(current.map(({ userID }) => userID))
        const old = ((await tryTo(store.conversations())) ?? []).filter(({ userID }) => !known.has(userID))
        forgotten = new Set(old.map(({ userID }) => userID))
        const latest = inOrder([...current, ...old.map((conversation) => ({ ...conversation, unreadCount: 0 }))])
        void tryTo(store.putConversations(latest, true).then(() => tellUnsent(store, latest)))
        return latest
      }
      return ask(all, async () => inOrder(some(await store.conversations())))
    },
    async deleteConversation(userID) {
      if (!forgotten.has(userID)) await sdk.deleteConversation(userID)
      await tryTo((await myStore()).deleteConversation(userID))
    },
    async totalUnread() {
      const store = await myStore()
      return ask(sdk.totalUnread, async () =>
        some(await store.conversations()).reduce(
          (sum, { isMuted, unreadCount }) => sum + (isMuted ? 0 : unreadCount),
          0,
        ),
      )
    },

    async history(userID, count, before) {
      const store = await myStore()
      async function stored(): Promise<readonly ImMessage[]> {
        const page = await store.history(userID, count, before)
        return page.map((message) =>
          message.status === 'failed' && sending.has(message.msgID) ? { ...message, status: 'sending' } : message,
        )
      }
      async function all() {
        const page = await sdk.history(userID, count, before)
        return store
          .putHistory(page, before)
          .then(stored)
          .catch(() => page)
      }
      return ask(all, async () => {
        const page = some(await stored())
        outdated.add(userID)
        return page
      })
    },

    async send(message, push) {
      sending.add(message.msgID)
      const store = await myStore()
      // Whatever ends the application meanwhile, the user finds a message that can be sent again.
      const wasKnown = tryTo(store.put({ ...message, status: 'failed' }))
      try {
        const sent = await sdk.send(message, push)
        await wasKnown
        await tryTo(store.put(sent))
        sending.delete(message.msgID)
        if (store !== (await myStore())) return sent
        tell('messageChanged', sent) // for a chat that was opened again meanwhile
        const conversation = sent.status === 'failed' && (await tryTo(store.conversation(message.userID)))
        if (conversation) await tryTo(tellUnsent(store, [conversation]))
        return sent
      } catch (error) {
        const isOld = await wasKnown
        if (!isOld && error instanceof ImError && error.code === FORBIDDEN) await tryTo(store.delete(message.msgID))
        throw error
      } finally {
        sending.delete(message.msgID)
      }
    },
  }
}
