import { LongLinkHandler } from './long_link_handler'

/** The channel with pushes to all users about events in any room, such as launched rockets and wins in web games. */
export class LongLinkGlobalLobbyHandler extends LongLinkHandler {
  protected readonly channel = 'global_lobby'
}
export const longLinkGlobalLobbyHandlerProvider = LongLinkGlobalLobbyHandler.provider(
  'longLinkGlobalLobbyHandlerProvider',
)
