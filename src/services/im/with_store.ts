import { authenticationUIDProvider } from '../state_manager/authentication_state'
import type { TellImNews } from './im'
import { byPlace, FORBIDDEN, type ImConversation, ImError, type ImMessage, type ImSdk } from './im_sdk'
import { ImStore } from './im_store'

const stores = new Map<string, ImStore>()
function myStore(): ImStore {
  const userID = `${authenticationUIDProvider().value}`
  const store = stores.get(userID) ?? new ImStore(userID)
  stores.set(userID, store)
  return store
}
/** Where nothing can be stored, the service alone remembers. */
const tryTo = <T>(work: Promise<T>) => work.catch(() => undefined)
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
  sdk.on('message', (message) => void tryTo(myStore().put(message)))
  sdk.on('messageChanged', (message) => void tryTo(myStore().put(message)))
  sdk.on('peerRead', (userID) => void tryTo(myStore().putRead(userID)))
  sdk.on('conversations', (changed) => {
    for (const { userID } of changed) forgotten.delete(userID)
    void tryTo(myStore().putConversations(changed))
  })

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

    conversations() {
      const store = myStore()
      async function all() {
        const current = await sdk.conversations()
        const known = new Set(current.map(({ userID }) => userID))
        const old = ((await tryTo(store.conversations())) ?? []).filter(({ userID }) => !known.has(userID))
        forgotten = new Set(old.map(({ userID }) => userID))
        const latest = inOrder([...current, ...old.map((conversation) => ({ ...conversation, unreadCount: 0 }))])
        void tryTo(store.putConversations(latest, true))
        return latest
      }
      return ask(all, async () => inOrder(some(await store.conversations())))
    },
    async deleteConversation(userID) {
      if (!forgotten.has(userID)) await sdk.deleteConversation(userID)
      await tryTo(myStore().deleteConversation(userID))
    },
    totalUnread() {
      const store = myStore()
      return ask(sdk.totalUnread, async () =>
        some(await store.conversations()).reduce(
          (sum, { isMuted, unreadCount }) => sum + (isMuted ? 0 : unreadCount),
          0,
        ),
      )
    },

    history(userID, count, before) {
      const store = myStore()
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
      const store = myStore()
      sending.add(message.msgID)
      // Whatever ends the application meanwhile, the user finds a message that can be sent again.
      const wasKnown = tryTo(store.put({ ...message, status: 'failed' }))
      try {
        const sent = await sdk.send(message, push)
        await wasKnown
        await tryTo(store.put(sent))
        const conversation = sent.status === 'failed' && (await tryTo(store.conversation(message.userID)))
        if (store !== myStore()) return sent
        tell('messageChanged', sent) // for a chat that was opened again meanwhile
        if (conversation) tell('conversations', [{ ...conversation, lastMessage: sent }])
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
