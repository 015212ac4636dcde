import { LongLinkHandler } from './long_link_handler'

/** The channel for pushes to the users of all rooms, such as banners. The features that need them subscribe to them. */
export class LongLinkRoomHandler extends LongLinkHandler {
  protected readonly channel = 'room'
}
export const longLinkRoomHandlerProvider = LongLinkRoomHandler.provider('longLinkRoomHandlerProvider')
