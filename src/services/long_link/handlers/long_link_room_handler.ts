import { LongLinkHandler } from './long_link_handler'

/** The channel with pushes for everybody who is in any room, such as banners about expensive gifts. */
export class LongLinkRoomHandler extends LongLinkHandler {
  protected readonly channel = 'room'
}
export const longLinkRoomHandlerProvider = LongLinkRoomHandler.provider('longLinkRoomHandlerProvider')
