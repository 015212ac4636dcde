import type { Field } from '#/model/record'
import { AsyncStateObject } from '#/state/state_object'
import { wait } from '#/utils/wait'
import type { LongLinkHandler, PushListener } from './handlers/long_link_handler'

/** Milliseconds that a question waits for the channel. */
const PATIENCE = 3000

/** State that the server tells, and keeps up by pushes of a channel. */
export abstract class PushedState<T> extends AsyncStateObject<T> {
  protected abstract readonly channel: LongLinkHandler
  #isWaiting = false

  /** Hears a push until the next build. It comes anew whenever some may have been missed. */
  protected onPush<F extends Field>(event: string, payload: F, hear: PushListener<F>): void {
    this.onDispose(this.channel.addSubscriber(event, payload, hear))
    this.reloadAfterReconnect()
  }

  /** Asks the first time once the channel can be heard, so that this needn't be done again. For what the user can wait for. */
  protected async whenSubscribed<R>(ask: () => Promise<R>): Promise<R> {
    const isLatest = this.latest()
    this.#isWaiting = true
    if (this.value === undefined) await this.channel.subscribed(PATIENCE)
    this.#isWaiting = false
    return isLatest() ? ask() : Promise.reject(new Error('Asked anew'))
  }

  /** Loads anew as soon as the channel can be heard, since nobody tells what changed before. */
  protected reloadAfterReconnect(): void {
    this.onDispose(this.channel.listen((isSubscribed) => isSubscribed && void this.#loadAnew()))
  }

  /**
   * The first response counts until then. A room asks twice for some things by this: if it subscribed before it asked, its
   * seats would show two round trips later.
   */
  async #loadAnew(): Promise<void> {
    const isLatest = this.latest()
    if (this.value === undefined && !this.#isWaiting) await Promise.race([this.future.catch(() => {}), wait(PATIENCE)])
    if (isLatest()) this.invalidate()
  }
}
