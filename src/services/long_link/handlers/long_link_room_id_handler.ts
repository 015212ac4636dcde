import { LongLinkHandler } from './long_link_handler'

/** The channel of one room. State of the room hears its own pushes, by `onPush` of its base class. */
export class LongLinkRoomIdHandler extends LongLinkHandler {
  constructor(readonly roomId: string) {
    super()
  }

  protected get channel(): string {
    return `room:${this.roomId}`
  }
}
export const longLinkRoomIdHandlerProvider = LongLinkRoomIdHandler.provider('longLinkRoomIdHandlerProvider')
