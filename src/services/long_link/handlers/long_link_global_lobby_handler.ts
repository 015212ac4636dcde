import { LongLinkHandler } from './long_link_handler'

/** The channel of the game lobby. The features that need its pushes subscribe to them. */
export class LongLinkGlobalLobbyHandler extends LongLinkHandler {
  protected readonly channel = 'global_lobby'
}
export const longLinkGlobalLobbyHandlerProvider = LongLinkGlobalLobbyHandler.provider(
  'longLinkGlobalLobbyHandlerProvider',
)
