import type { Field } from '#/model/record'
import { AsyncStateObject } from '#/state/state_object'
import type { Hear, LongLinkHandler } from './handlers/long_link_handler'

/** State that the server tells, and keeps up by pushes of a channel. */
export abstract class HeardState<T> extends AsyncStateObject<T> {
  protected abstract readonly channel: LongLinkHandler

  /** Hears a push until the next build. It comes anew whenever some may have been missed. */
  protected hear<F extends Field>(event: string, payload: F, hear: Hear<F>): void {
    this.onDispose(this.channel.addSubscriber(event, payload, hear))
    this.loadAfterBreaks()
  }

  /** Loads anew as soon as the channel can be heard, since nobody tells what changed before. */
  protected loadAfterBreaks(): void {
    this.onDispose(this.channel.listen((isSubscribed) => isSubscribed && this.invalidate()))
  }
}
