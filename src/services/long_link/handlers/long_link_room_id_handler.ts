import { LongLinkHandler } from './long_link_handler'

/** The channel of one room. State objects of the room subscribe to its pushes with `onPush`. */
export class LongLinkRoomIdHandler extends LongLinkHandler {
  constructor(readonly roomId: string) {
    super()
  }

  protected get channel(): string {
    return `room:${this.roomId}`
  }
}
export const longLinkRoomIdHandlerProvider = LongLinkRoomIdHandler.provider('longLinkRoomIdHandlerProvider')
