import { LongLinkHandler } from './long_link_handler'

/** The channel of all rooms. The banners' features subscribe to it. */
export class LongLinkRoomHandler extends LongLinkHandler {
  protected readonly channel = 'room'
}
export const longLinkRoomHandlerProvider = LongLinkRoomHandler.provider('longLinkRoomHandlerProvider')
