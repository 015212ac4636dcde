import type { ImEventHandler } from './im'
import { ImError, type ImSdk } from './im_sdk'
import type { ImStore } from './im_store'
import { isMine, myStore } from './user_stores'

/** Milliseconds after which views ask again if the service has failed although it is connected. */
const PAUSE = 5000

type Query<T> = (store: ImStore) => Promise<T>

/**
 * Chooses who answers a query: the service, or the phone's store while the service can't be reached. Once it can,
 * `outdated` is announced for all that the store has answered.
 */
export class AnswerSource {
  #isSignedIn = false
  #isConnected = true
  /** Chats for which the store has answered. Undefined stands for the list of conversations, and so for all chats. */
  readonly #outdated = new Set<string | undefined>()

  constructor(
    sdk: ImSdk,
    private readonly tell: ImEventHandler,
  ) {
    const connect = (isConnected: boolean) => () => {
      this.#isConnected = isConnected
      this.#renew()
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
      this.#renew()
    })
  }

  signOut(): void {
    this.#isSignedIn = false
    this.#outdated.clear()
  }

  /**
   * If the first choice fails, the other one is asked. `chat` is what the query is about, or undefined for
   * conversations.
   */
  async ask<T>(chat: string | undefined, askService: Query<T>, askStore: Query<T>): Promise<T> {
    const store = await myStore()
    const service = async () => {
      if (!(await isMine(store))) throw new ImError(0, 'signed out') // the next user's service would answer
      return askService(store)
    }
    const phone = () => {
      this.#outdated.add(chat)
      if (this.#canAskService) setTimeout(() => this.#renew(), PAUSE)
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

  /** Has views replace what the store has given them, if the service can be reached. */
  #renew(): void {
    if (!this.#canAskService) return
    const chats = this.#outdated.has(undefined) ? [undefined] : [...this.#outdated]
    this.#outdated.clear()
    for (const chat of chats) this.tell('outdated', chat)
  }
}
