import type { Field } from '#/model/record'
import { AsyncStateObject } from '#/state/state_object'
import { coalescing } from '#/utils/async_tasks'
import { wait } from '#/utils/wait'
import type { LongLinkHandler, PushListener } from './handlers/long_link_handler'

/** Maximum time in milliseconds that `whenSubscribed` waits for the channel, and `#reload` for the first load. */
const MAX_WAIT = 3000
/**
 * Milliseconds between two loads by `reloadSoon`: `PAUSE`, and `PAUSE_PER_ITEM` for each item of a list, since thousands
 * of items are megabytes.
 */
const PAUSE = 1000
const PAUSE_PER_ITEM = 5

/** State that is loaded from the server and then kept up to date by the pushes of a channel. */
export abstract class PushedState<T> extends AsyncStateObject<T> {
  protected abstract readonly channel: LongLinkHandler
  #isWaiting = false

  /**
   * Calls `listener` for each push of the event, until the next build. Also reloads the state each time the channel
   * gets subscribed, since earlier pushes have been missed.
   */
  protected onPush<F extends Field>(event: string, payload: F, listener: PushListener<F>): void {
    this.onDispose(this.channel.addSubscriber(event, payload, listener))
    this.reloadAfterReconnect()
  }

  /**
   * Sends the first request only when the channel is subscribed, or after 3 seconds. Subscribing reloads the state, so
   * the request would be sent twice otherwise. Don't use this for data that the user needs at once.
   */
  protected async whenSubscribed<R>(ask: () => Promise<R>): Promise<R> {
    const isLatest = this.latest()
    this.#isWaiting = true
    if (this.value === undefined) await this.channel.subscribed(MAX_WAIT)
    this.#isWaiting = false
    return isLatest() ? ask() : Promise.reject(new Error('The state is being rebuilt'))
  }

  /**
   * Reloads the state after a push that doesn't contain it. A load in flight ends first, and pushes during the pause
   * after a load share the next one. So the state also follows pushes that arrive faster than responses.
   */
  protected readonly reloadSoon = coalescing(async () => {
    await this.future.catch(() => {})
    await this.fetchLatest().catch(() => {})
    await wait(PAUSE + (Array.isArray(this.value) ? PAUSE_PER_ITEM * this.value.length : 0))
  })

  /** Reloads the state each time the channel gets subscribed, since earlier pushes have been missed. */
  protected reloadAfterReconnect(): void {
    this.onDispose(this.channel.listen((isSubscribed) => isSubscribed && void this.#reload()))
  }

  /**
   * Reloads the state, but lets the first load finish before. So some requests are sent twice when the user enters a
   * room. If they waited for the channel instead, the seats would appear two round trips later.
   */
  async #reload(): Promise<void> {
    const isLatest = this.latest()
    if (this.value === undefined && !this.#isWaiting) await Promise.race([this.future.catch(() => {}), wait(MAX_WAIT)])
    if (isLatest()) this.invalidate()
  }
}
