import type { Field } from '#/model/record'
import type { PushListener } from '#/services/long_link/handlers/long_link_handler'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { PushedState } from '#/services/long_link/pushed_state'
import { StateObject } from '#/state/state_object'

/** State that belongs to one room. It is created once for each room id. */
export abstract class RoomState<S> extends StateObject<S> {
  constructor(readonly roomId: string) {
    super()
  }

  /** Calls `listener` for each push of the event to this room, until the next build. */
  protected onPush<F extends Field>(event: string, payload: F, listener: PushListener<F>): void {
    this.onDispose(longLinkRoomIdHandlerProvider(this.roomId).addSubscriber(event, payload, listener))
  }
}

/** State of one room that is loaded from the server. Use `onPush` to keep it up to date. */
export abstract class AsyncRoomState<T> extends PushedState<T> {
  constructor(readonly roomId: string) {
    super()
  }

  protected get channel() {
    return longLinkRoomIdHandlerProvider(this.roomId)
  }
}
