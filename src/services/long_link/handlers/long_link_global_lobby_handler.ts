import { LongLinkHandler } from './long_link_handler'

/** News of the game lobby. Its features subscribe to them. */
export class LongLinkGlobalLobbyHandler extends LongLinkHandler {
  protected readonly channel = 'global_lobby'
}
export const longLinkGlobalLobbyHandlerProvider = LongLinkGlobalLobbyHandler.provider(
  'longLinkGlobalLobbyHandlerProvider',
)
