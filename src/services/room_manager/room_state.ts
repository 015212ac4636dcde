import type { Field } from '#/model/record'
import type { Hear } from '#/services/long_link/handlers/long_link_handler'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { AsyncStateObject, StateObject } from '#/state/state_object'

/** State of one room. */
export abstract class RoomState<S> extends StateObject<S> {
  constructor(readonly roomId: string) {
    super()
  }

  /** Hears a push of the room until the next build. */
  protected hear<F extends Field>(event: string, payload: F, hear: Hear<F>): void {
    this.onDispose(longLinkRoomIdHandlerProvider(this.roomId).addSubscriber(event, payload, hear))
  }
}

/** State of one room that the server tells. */
export abstract class AsyncRoomState<T> extends AsyncStateObject<T> {
  constructor(readonly roomId: string) {
    super()
  }

  /** Hears a push of the room until the next build. It comes anew whenever some may have been missed. */
  protected hear<F extends Field>(event: string, payload: F, hear: Hear<F>): void {
    this.onDispose(longLinkRoomIdHandlerProvider(this.roomId).addSubscriber(event, payload, hear))
    this.loadAfterBreaks()
  }

  /** Loads anew as soon as the room can be heard, since nobody tells what changed before. */
  protected loadAfterBreaks(): void {
    this.onDispose(
      longLinkRoomIdHandlerProvider(this.roomId).listen((isSubscribed) => {
        if (isSubscribed) this.invalidate()
      }),
    )
  }
}
