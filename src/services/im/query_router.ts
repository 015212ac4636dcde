import type { ImEventHandler } from './im'
import { ImError, type ImSdk } from './im_sdk'
import type { ImStore } from './im_store'
import { isMine, myStore } from './user_stores'

/** Milliseconds after which views load their data again if the service has failed although it is connected. */
const PAUSE = 5000

type Query<T> = (store: ImStore) => Promise<T>

/**
 * Sends queries to the chat service, or to the phone's store while the service can't be reached. When it can be reached
 * again, emits `outdated` for all data from the store, so that views load it again.
 */
export class QueryRouter {
  #isSignedIn = false
  #isConnected = true
  /**
   * Ids of the users whose chats were read from the store and must be loaded again. Undefined stands for the list of
   * conversations; it makes all chats load again.
   */
  readonly #outdated = new Set<string | undefined>()

  constructor(
    sdk: ImSdk,
    private readonly tell: ImEventHandler,
  ) {
    const connect = (isConnected: boolean) => () => {
      this.#isConnected = isConnected
      this.#announceOutdated()
    }
    sdk.on('connected', connect(true))
    sdk.on('connecting', connect(false))
    sdk.on('connectFailed', connect(false))
    sdk.on('userSigExpired', () => {
      this.#isSignedIn = false
    })
    sdk.on('signedIn', () => {
      this.#outdated.add(undefined)
      this.#isSignedIn = true
      this.#isConnected = true
      this.#announceOutdated()
    })
  }

  signOut(): void {
    this.#isSignedIn = false
    this.#outdated.clear()
  }

  /**
   * Runs a query at the service, or in the store while the service can't be reached. If that fails, tries the other
   * one. `chat` is the user whose messages are queried, or undefined for the list of conversations.
   */
  async query<T>(chat: string | undefined, askService: Query<T>, askStore: Query<T>): Promise<T> {
    const store = await myStore()
    const service = async () => {
      if (!(await isMine(store))) throw new ImError(0, 'signed out') // the query would go to the next user's service
      return askService(store)
    }
    const phone = () => {
      this.#outdated.add(chat)
      if (this.#canAskService) setTimeout(() => this.#announceOutdated(), PAUSE)
      return askStore(store)
    }
    if (!this.#canAskService) return phone().catch(service)
    return service().catch((error) =>
      phone().catch(() => {
        throw error
      }),
    )
  }

  get #canAskService(): boolean {
    return this.#isSignedIn && this.#isConnected
  }

  /**
   * Emits `outdated` for all data that came from the store, so that views load it again. Does nothing while the service
   * can't be reached.
   */
  #announceOutdated(): void {
    if (!this.#canAskService) return
    const chats = this.#outdated.has(undefined) ? [undefined] : [...this.#outdated]
    this.#outdated.clear()
    for (const chat of chats) this.tell('outdated', chat)
  }
}
